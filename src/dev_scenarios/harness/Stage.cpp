#include "dev_scenarios/harness/Stage.h"

#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "engine/async/main_thread.h"
#include "engine/base/format.h"
#include "engine/device/application.h"
#include "engine/frame.h"
#include "standin/world.h"

namespace dev_scenarios {

void WindowStage::ShowFrame(standin::World*) {
    if (engine::application.IsQuitting()) throw std::runtime_error("the window was closed");
    _frames.ShowNext();
}

void WindowStage::Ask(const std::string& request, const Hand&) {
    std::printf("    %s\n", request.c_str());
    std::fflush(stdout);
}

ScriptedStage::ScriptedStage(const Camera& camera, std::string pictureFolder)
    : _camera(camera), _pictureFolder(std::move(pictureFolder)) {
    if (!_pictureFolder.empty()) std::filesystem::create_directories(_pictureFolder);
    engine::clock.TakeInHand();
}

void ScriptedStage::Begin(const std::string& scenario) {
    _scenario = scenario;
    _pictures = 0;
}

// What the frame has handed to other threads is done before the next one, however busy the machine is.
void ScriptedStage::ShowFrame(standin::World* world) {
    constexpr double seconds = 1. / 25;
    if (world) world->Step(seconds);
    else engine::StepFrame(seconds);
    engine::clock.Advance(0);
    engine::mainThread.RunPosted();
}

void ScriptedStage::Look() {
    if (!_pictureFolder.empty())
        _camera.Take(engine::Format("{0}/{1}.{2:D2}.png", _pictureFolder, _scenario, ++_pictures));
}

void ScriptedStage::Ask(const std::string&, const Hand& hand) {
    if (hand) hand();
}

}    // namespace dev_scenarios
