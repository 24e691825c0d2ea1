#include <nlohmann/json.hpp>

#include "engine/device/device.h"
#include "engine/texts/texts.h"
#include "engine/ui/text.h"
#include "lobby/models/SettingsModel.h"
#include "lobby/settings/IVibrationService.h"
#include "shell/ui/UiSwitchButton.h"
#include "tests/lobby/settings/phone_fixture.h"
#include "web_api/models/TosPpModel.h"

namespace tests {
namespace {

class SettingsTest : public PhoneTest {
protected:
    ~SettingsTest() override { engine::texts.SetLanguage("tr"); }

    static bool IsOn(const std::string& row) { return TheOnly(row + "/Switch").Get<UiSwitchButton>()->IsOn(); }
    std::string Stored() const { return World().AccountOf(Guest).settings; }

    void ChooseEnglish() {
        Press("Languages");
        engine::input.Click(*FindAll("Rows/Row").at(1));
        Wait(1);
    }
};

TEST_F(SettingsTest, SwitchesWorkAtOnceAndReachTheServerOnEveryClose) {
    int vibrations = 0;
    const auto onVibrated = engine::device.Vibrated.Subscribe([&] { ++vibrations; });
    StartAtLogin();
    Get<IVibrationService>()->Vibrate();
    EXPECT_EQ(vibrations, 0) << "before the server has sent the settings";
    GoHome();
    Get<IVibrationService>()->Vibrate();
    EXPECT_EQ(vibrations, 1);

    OpenSettings();
    EXPECT_FALSE(Find("Ccpa") || Find("DeleteAccount"));
    EXPECT_EQ(IsOn("Crown"), Get<SettingsModel>()->CrownVisibility);
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("SettingsView"));
    EXPECT_THAT(Stored(), HasSubstr(R"("chat":true)"));
    EXPECT_THAT(Counted("/settings/"), IsEmpty());

    OpenSettings();
    Press("Chat/Switch/Reach");    // the middle of the line
    Press("Vibration/Switch");
    Get<IVibrationService>()->Vibrate();
    EXPECT_EQ(vibrations, 1);
    Press("SettingsView/Popup/Close");
    EXPECT_THAT(Stored(),
                AllOf(HasSubstr(R"("chat":false)"), HasSubstr(R"("vibrate":false)"), HasSubstr(R"("sound":true)")));
    EXPECT_THAT(Counted("/settings/"),
                ElementsAre("click/lobby/settings/c-1:v-1:f-1:s-1:i-1:p-1/c-0:v-0:f-1:s-1:i-1:p-1"));
}

TEST_F(SettingsTest, EachSwitchIsStoredAsItsOwnSetting) {
    StartAtHome();
    int off = 0;
    for (const auto& [row, setting] : {std::pair("Sound", "sound"),
                                       {"Vibration", "vibrate"},
                                       {"Chat", "chat"},
                                       {"FriendRequests", "friendRequest"},
                                       {"Invitations", "tableInvitation"},
                                       {"Loyalty", "loyalty"},
                                       {"Crown", "crownVisibility"}}) {
        OpenSettings();
        Press(std::string(row) + "/Switch");
        PressKey(engine::Key::Escape);
        const auto stored = nlohmann::json::parse(Stored());
        EXPECT_EQ(stored.at(setting), false);
        EXPECT_EQ(std::count(stored.begin(), stored.end(), false), ++off) << row;
    }
}

TEST_F(SettingsTest, AsksAgainInsteadOfSendingWhatIsNotThisAccounts) {
    StartAtHome();
    const auto settings = Get<SettingsModel>();
    settings->ReceivedForUserId = "the account before";
    settings->IsChatActive = false;
    OpenSettings();
    PressKey(engine::Key::Escape);
    EXPECT_EQ(Stored(), "");
    OpenSettings();
    EXPECT_TRUE(IsOn("Chat"));
}

TEST_F(SettingsTest, WhatWasChosenOnAnotherDeviceHoldsHereToo) {
    StartAtHome();
    OpenSettings();
    Press("Vibration/Switch");
    Server().Do(standin::Fault::SecondClient);
    World().ChangeAccount(Guest, [](standin::Account& guest) {
        guest.settings = R"({"friendRequest":false,"tableInvitation":false,"sound":true,"vibrate":true,"chat":false,)"
                         R"("loyalty":true,"language":"tr","crownVisibility":true})";
    });
    Answer("client_second_connection_message");
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("[TcpSocketHandler]")));
    WaitUntil([this] { return CountInLog("CurrentContext: Menu") == 2; });
    WaitUntilAt(ContextType::Menu);
    ClosePopups();
    OpenSettings();
    for (const char* row : {"Chat", "FriendRequests", "Invitations"}) EXPECT_FALSE(IsOn(row)) << row;
    PressKey(engine::Key::Escape);
    EXPECT_THAT(Stored(), AllOf(HasSubstr(R"("friendRequest":false)"), HasSubstr(R"("chat":false)")));
}

TEST_F(SettingsTest, LinksOpenTheirPagesAndNewTermsCountAsRead) {
    StartAtHome();
    Get<TosPpModel>()->TosUpdated = Get<TosPpModel>()->PpUpdated = true;
    OpenSettings();
    Press("Links/Terms");
    EXPECT_FALSE(Find("Terms/New"));
    EXPECT_TRUE(Find("Privacy/New"));
    Press("Links/Privacy");
    EXPECT_FALSE(Find("Privacy/New"));
    EXPECT_THAT(std::exchange(opened, {}),
                ElementsAre("https://www.example.com/terms", "https://www.example.com/privacy"));

    World().Kit().Assign("ccpa_all_games", {.variant = "OptedOut"});
    engine::application.SetFocus(false);
    engine::application.SetFocus(true);
    WaitFor("Ccpa");
    EXPECT_EQ(TextOf("Ccpa/Label"), engine::texts.Text("ccpa_button_opt_out_text"));
    Press("Ccpa");
    EXPECT_THAT(opened, ElementsAre(HasSubstr("/ccpa?playerPin=")));

    Press("DataRequest");
    EXPECT_TRUE(Find("GdprView"));
    EXPECT_THAT(Counted("/settings/"),
                ElementsAre(HasSubstr("terms_of_service"), HasSubstr("privacy_policy"), HasSubstr("data_request")));
}

TEST_F(SettingsTest, TheFacebookButtonSignsAGuestInAndAFacebookUserOut) {
    StartAtHome();
    OpenSettings();
    Press("Chat/Switch");
    PressTwice("Buttons/Facebook");
    EXPECT_THAT(Stored(), HasSubstr(R"("chat":false)")) << "sent before the line ends";
    WaitUntil([&] { return Get<UserModel>()->IsFacebookUser() && IsAt(ContextType::Menu); });
    ClosePopups();
    OpenSettings();
    EXPECT_EQ(TextOf("Facebook/Content/Label"), engine::texts.Text("facebook_logout_view"));
    Press("Buttons/Facebook");
    WaitUntilAt(ContextType::Login);
    WaitFor("Ways/Guest");
}

TEST_F(SettingsTest, ClosingTheWindowLosesNoChange) {
    StartAtHome();
    OpenSettings();
    const bool hadCrown = IsOn("Crown");
    Press("Crown/Switch");
    Restart();
    Wait(1);
    EXPECT_THAT(Stored(), HasSubstr(hadCrown ? R"("crownVisibility":false)" : R"("crownVisibility":true)"));
}

// What a screen shows after the change has to be what it shows when it is built in that language.
class LanguageTest : public SettingsTest {
protected:
    static std::vector<std::string> ShownIn(std::initializer_list<const char*> views) {
        std::vector<std::string> shown;
        for (const char* view : views)
            for (const auto* text : TheOnly(view).GetAllInChildren<engine::Text>())
                if (text->IsActive()) shown.push_back(WithoutClock(text->GetText()));
        return shown;
    }

private:
    // A countdown goes on between two looks.
    static std::string WithoutClock(std::string text) {
        const std::size_t colon = text.rfind(':');
        if (colon != text.npos && colon + 3 == text.size() && std::ranges::count(text, ':') == 2)
            std::replace_if(text.begin(), text.end(), [](char each) { return each >= '0' && each <= '9'; }, '#');
        return text;
    }
};

TEST_F(LanguageTest, ChangesOnTheSettingsAndTheHomeScreenAtOnce) {
    StartAtHome();
    ComeHome(LastGameStatus::None);    // the first visit has a badge that later ones lack
    OpenSettings();
    ChooseEnglish();
    EXPECT_EQ(TextOf("SettingsView/Popup/Title"), "Settings");
    const auto changed = ShownIn({"SettingsView", "MainView", "HudView"});
    PressKey(engine::Key::Escape);
    ComeHome(LastGameStatus::None);
    OpenSettings();
    EXPECT_EQ(TextOf("Languages/Selected"), "English");
    EXPECT_EQ(changed, ShownIn({"SettingsView", "MainView", "HudView"}));
}

TEST_F(LanguageTest, ChangesOnTheFriendsScreenAtOnce) {
    StartAtHome();
    Press("LeftButtons/Friends");
    OpenSettings();
    ChooseEnglish();
    PressKey(engine::Key::Escape);
    const auto changed = ShownIn({"FriendsView"});
    ComeHome(LastGameStatus::None);
    Press("LeftButtons/Friends");
    EXPECT_EQ(changed, ShownIn({"FriendsView"}));
}

TEST_F(LanguageTest, ChangesInARoomAtOnce) {
    StartAtHome();
    Press("ClassicCard/Join");
    WaitFor("LobbyView");
    Wait(3);
    Get<SettingsModel>()->SetLanguageCode("en");    // no time passes in which a new table list could come
    Step(0);
    const auto changed = ShownIn({"LobbyView"});
    ComeHome(LastGameStatus::None);
    EXPECT_THAT(changed, testing::UnorderedElementsAreArray(ShownIn({"LobbyView"})));
}

TEST_F(LanguageTest, ChangesAtTheTableAtOnce) {
    StartAtHome();
    PlayNow();
    Wait(10);
    ChooseFromTableMenu("Settings");
    ChooseEnglish();
    EXPECT_THAT(ShownIn({"BasicGameView"}), testing::Contains(engine::texts.Text("singles_capital")));
}

}    // namespace
}    // namespace tests
