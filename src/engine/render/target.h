#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "engine/base/math.h"
#include "engine/render/raster.h"

namespace engine {

// The pixels under a painter: a graphics card's or plain memory. Places count from the upper left here.
class Target {
public:
    struct Vertex {
        Vec2 place;             // pixels
        Vec2 texel;             // pixels of the raster
        std::uint32_t color;    // premultiplied
    };
    struct Box {
        int left, top, right, bottom;
        friend bool operator==(const Box&, const Box&) = default;
    };

    virtual ~Target() = default;
    virtual Vec2 Size() const = 0;
    virtual void Clear() = 0;
    virtual void Triangles(const Raster* raster, std::span<const Vertex> vertices, const Box& clip) = 0;
    virtual void Finish() {}    // the frame is complete
    virtual std::unique_ptr<Raster> Read() = 0;
    virtual bool HasNews() const { return true; }    // the frame differs from the one that is shown
    virtual void Present() {}
    virtual bool SetVerticalSync(bool /*on*/) { return false; }    // whether Present waits for the screen now
    virtual void ComeToFront() {}
    // As for a screenshot: a frame waits for pictures that aren't ready.
    virtual bool IsStill() const { return false; }
};

void OpenSurface(std::unique_ptr<Target> target);    // frames are drawn there from now on
bool IsSurfaceLive();                                // there is one, and it isn't still

// A window, drawn by the graphics card where there is one. Throws std::runtime_error.
std::unique_ptr<Target> OpenWindowTarget(const std::string& title, int width, int height, const std::string& icon);

// Where a window opens that gets no size: 16:9, with its title bar in the usable part of the screen. That is empty when
// the window manager names none, as with a panel between two monitors.
Rect PlaceForWindow(const Rect& screen, const Rect& usable);

}    // namespace engine
