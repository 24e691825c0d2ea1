#pragma once
#include <functional>
#include <string>

#include "dev_scenarios/Camera.h"
#include "engine/window_frames.h"

namespace standin {
class World;
}

namespace dev_scenarios {

// Where scenarios play: how a frame passes, and who does the developer's part.
class Stage {
public:
    using Hand = std::function<void()>;    // what a developer would do with the pointer
    using Condition = std::function<bool()>;

    virtual ~Stage() = default;
    virtual void Begin(const std::string& scenario) = 0;
    virtual void ShowFrame(standin::World* world) = 0;    // `world`: the stand-in servers, or null
    virtual void Look() {}                                // called when a picture is worth taking
    virtual bool IsAttended() const = 0;
    // Tells the developer what to do, or, when nobody is there, has `hand` do it.
    virtual void Ask(const std::string& request, const Hand& hand) = 0;
};

// In the open window, in real time, with a developer in front of it.
class WindowStage : public Stage {
public:
    void Begin(const std::string&) override {}
    void ShowFrame(standin::World* world) override;    // throws once the window is closed
    bool IsAttended() const override { return true; }
    void Ask(const std::string& request, const Hand& hand) override;

private:
    engine::WindowFrames _frames;
};

// Without a window or a person, in simulated time.
class ScriptedStage : public Stage {
public:
    ScriptedStage(const Camera& camera, std::string pictureFolder);    // an empty one takes no pictures

    void Begin(const std::string& scenario) override;
    void ShowFrame(standin::World* world) override;
    void Look() override;
    bool IsAttended() const override { return false; }
    void Ask(const std::string& request, const Hand& hand) override;

private:
    const Camera _camera;
    const std::string _pictureFolder;
    std::string _scenario;
    int _pictures = 0;    // taken of _scenario
};

}    // namespace dev_scenarios
