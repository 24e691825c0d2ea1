#pragma once
#include <functional>
#include <optional>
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
    virtual void ShowFrame(standin::World* world) = 0;    // with the stand-ins around it, if there are any
    virtual void Look() {}                                // something is worth seeing
    virtual bool IsAttended() const = 0;
    // `request` is what a person is told. Nobody there: the hand does it, and the wait is over once it is done.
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

// Without a window or a person, on the clock in hand.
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
    int _pictures = 0;    // of it
};

}    // namespace dev_scenarios
