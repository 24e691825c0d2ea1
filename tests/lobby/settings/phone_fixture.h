#pragma once
#include <gmock/gmock.h>

#include "engine/device/application.h"
#include "engine/device/local_notifications.h"
#include "engine/device/open_address.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "standin/push.h"
#include "standin/review.h"
#include "tests/support/client/whole_client_fixture.h"

namespace tests {

using namespace Tessaro;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The whole client on a phone with a push service that is allowed, a store and a browser.
class PhoneTest : public WholeClientTest {
protected:
    static constexpr double Day = 24 * 60 * 60;

    PhoneTest() {
        push->permission = engine::PushPermission::Authorized;
        engine::push = push;
        engine::review = store;
    }

    ~PhoneTest() override {
        engine::application.SetPaused(false);
        engine::push = std::make_shared<engine::Push>();
        engine::review = std::make_shared<engine::Review>();
        engine::localNotifications.planned.clear();
    }

    void OpenSettings() {
        Press("Settings", Find("MainView"));
        WaitFor("SettingsView");
    }

    void ChooseFromTableMenu(const std::string& entry) {
        Press("MenuButton");
        Press("Menu/" + entry);
    }

    // The home screen is built anew, as after a game with this outcome.
    void ComeHome(LastGameStatus status) {
        Get<UserModel>()->LastGameStatus = status;
        Get<ITransitionManager>()->Switch(ContextInitializerType::Menu);
        Wait(1);
        WaitUntilAt(ContextType::Menu);
        Wait(2);
    }

    static void MoveDateBy(double seconds) {
        engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromSeconds(seconds));
    }

    const std::shared_ptr<standin::Push> push = std::make_shared<standin::Push>();
    const std::shared_ptr<standin::Review> store = std::make_shared<standin::Review>();
    std::vector<std::string> opened;    // in the browser or the store

private:
    const engine::Subscription _onOpened =
        engine::addressOpened.Subscribe([this](const std::string& address) { opened.push_back(address); });
};

}    // namespace tests
