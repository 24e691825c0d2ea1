#pragma once
#include <string>
#include <vector>

#include "ads/manager/PeloraManager.h"
#include "app/startup/Views.h"
#include "engine/async/main_thread.h"
#include "engine/base/console.h"
#include "standin/ads/ads_sdk.h"
#include "tests/support/scene_fixture.h"

namespace tests {

using namespace Vantor::Ads::Engine;
using Integration::PeloraManager;

// The ads manager on the stand-in SDK. Keeps the SDK's calls and the manager's events.
class AdsManagerTest : public SceneTest {
protected:
    using Lines = std::vector<std::string>;

    AdsManagerTest() {
        RegisterViews();
        subscriptions.Add(sdk.Called(), [this](const std::string& call) { calls.push_back(call); });
        subscriptions.Add(engine::console.Written,
                          [this](const engine::ConsoleLine& line) { console += line.text + "\n"; });
        manager = Node::Make("PeloraManager")->Add<PeloraManager>();
    }
    // Drops what is still posted to the main thread while the members that such work may refer to
    // still exist.
    ~AdsManagerTest() override { engine::mainThread.DropPosted(); }

    void StartSdk() {
        manager->InitializeSDKWithPeloraContext(3, "5004584", std::make_shared<PeloraContext>(), "1.0");
        Step(FrameTime);
        // The start makes calls of its own; a test sees just those that follow.
        calls.clear();
    }
    void Receive(const std::string& message, const std::string& payload) {
        standin::AdsSdk::Send(message, payload);
        // Gives the manager a frame to deal with the message, so a caller can check `events` right
        // away.
        Step(FrameTime);
    }

    // Notes each raise in `events`, as "name slot" and what `describe` makes of its arguments.
    template <class... Arguments, class Describe>
    void Watch(engine::Event<AdObject&, Arguments...>& event, std::string name, Describe describe) {
        subscriptions.Add(event, [this, name, describe](AdObject& ad, Arguments... arguments) {
            events.push_back(name + " " + ad.SlotName() + describe(arguments...));
        });
    }
    void Watch(AdEvent<>& event, std::string name) {
        Watch(event, std::move(name), [] { return ""; });
    }

    standin::AdsSdk sdk;
    engine::Ref<PeloraManager> manager;
    Lines calls, events;
    std::string console;
    // Declared last and so destroyed first: the handlers write to the members above.
    engine::Subscriptions subscriptions;
};

}    // namespace tests
