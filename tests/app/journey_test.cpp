#include <algorithm>
#include <filesystem>
#include <set>
#include <sstream>

#include "analytics/game/AnalyticsEvent.h"
#include "engine/async/main_thread.h"
#include "engine/base/text.h"
#include "engine/device/application.h"
#include "engine/storage/files.h"
#include "engine/storage/kept_folder.h"
#include "engine/texts/texts.h"
#include "shell/ui/UiSwitchButton.h"
#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/client/whole_client_fixture.h"
#include "tests/support/flushes.h"
#include "tests/support/temporary_directory.h"

namespace tests {
namespace {

using namespace Tessaro;

// The files of an installed client, after a newer package has replaced them: nothing may be read from the disk any
// more.
class ReplacedAssets {
public:
    ReplacedAssets() {
        std::filesystem::copy("assets", _folder / "assets", std::filesystem::copy_options::recursive);
        for (const char* own : {"src", "standin"})    // the stand-ins have views and settings there
            std::filesystem::create_directory_symlink(_checkout / own, _folder / own);
        std::filesystem::current_path(_folder.Path());
        engine::KeptFolder::Use(std::make_shared<engine::KeptFolder>("assets"));
        std::filesystem::remove_all("assets");
    }
    ReplacedAssets(const ReplacedAssets&) = delete;
    ~ReplacedAssets() {
        engine::KeptFolder::Use(nullptr);
        std::filesystem::current_path(_checkout);
    }

private:
    const std::filesystem::path _checkout = std::filesystem::current_path();
    const TemporaryDirectory _folder;
};

// A guest who plays for an evening and comes back later. All is done with the finger; models and the book are only
// read.
class Journey : public WholeClientTest {
protected:
    ~Journey() override { engine::texts.SetLanguage("tr"); }

    // The episodes, in their order. Each begins and ends on the home screen, but for those at the table.
    void StartForTheFirstTime();
    void TakeTheDailyBonus();
    void SitDownInARoom();
    void WinAGame();
    void SendAGift();
    void MakeAFriend();
    void LeaveTheTable();
    void BuyChips();
    void WatchAVideo();
    void SpinTheWheel();
    void WinATournamentRound();
    void LookAtTheBoards();
    void VisitTheClub();
    void ChangeTheSettings();
    void WriteToSupport();
    void Quit();
    void FindAllOfItAgain();

    void ExpectEveryCountOnce();

    const ReplacedAssets assets;
    // Files whose flush to the disk held up a frame.
    std::vector<std::string> flushed;
    const engine::Subscription onFlush = OnFlush.Subscribe([this](const Flush& flush) {
        if (engine::mainThread.IsCurrent()) flushed.push_back(engine::Split(flush.path, "/").back());
    });

private:
    void PressOnceThere(std::string_view path) {
        WaitFor(path);
        Wait(0.5);    // it has opened
        Press(path);
    }
    void ExpectHome();
    void WishForAGoodHand(int seat);
    std::int64_t Sum(const std::string& reason) const;
    std::string ClubPoints() const { return std::to_string(World().AccountOf(Guest).club.points); }
};

// The top bar shows what the server's book says, once the coins have landed.
void Journey::ExpectHome() {
    WaitUntilAt(ContextType::Menu);
    const standin::Account account = World().AccountOf(Guest);
    const auto shows = [](const char* balance, std::int64_t amount) {
        return TextOf(std::string(balance) + "/Amount", Find("HudView")) == Util::NumberToString(amount);
    };
    WaitUntil([&] { return shows("Chips", account.chips) && shows("Diamonds", account.diamonds); }, 10);
    EXPECT_TRUE(Find("MainView"));
}

std::int64_t Journey::Sum(const std::string& reason) const {
    std::int64_t sum = 0;
    for (const standin::LedgerEntry& entry : World().Ledger(reason))
        if (entry.currency == standin::Currency::Chips) sum += entry.amount;
    return sum;
}

// Three runs and three of a kind: one fitting tile ends the game. The dealer begins with one tile more.
void Journey::WishForAGoodHand(int seat) {
    Server().WishDeal({.hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 5}, .indicator = 60, .dealer = seat});
}

// --- the first minutes

void Journey::StartForTheFirstTime() {
    standin::WorldOptions world;
    world.game.isLively = false;    // no invitation comes in between
    StartAtLogin(world);
    PressOnceThere("LegalView/Terms/Popup/Action");
    Press("Ways/Guest");
    WaitUntilAt(ContextType::Menu);
    PressOnceThere("LoyaltyWelcomeView/SafeArea/Stage/Close");
    PressOnceThere("AutoCampaign/Stage/Popup/Close");
}

void Journey::TakeTheDailyBonus() {
    PressOnceThere("DailyBonusNewView/Stage/Popup/WithAdFooter/Collect");
    PressOnceThere("FortuneWheel/SafeArea/Close");
    PressOnceThere("Top100WinnersView/SafeArea/Close");
    EXPECT_GT(Sum("daily-bonus"), 0);
    ExpectHome();
}

// --- at a table

void Journey::SitDownInARoom() {
    Press("ClassicCard/Join");
    WaitFor("LobbyView/SafeArea/Tables/Table");
    Wait(1);
    const auto size = [](const Node* table) { return table->LocalScale().x; };
    const Node* front = std::ranges::max(FindAll("Tables/Table"), {}, size);
    Press("Label", FindAll("LobbySeat/Sit", front).front());
    WaitUntilAt(ContextType::Game);
    EXPECT_TRUE(Find("Rack/Buttons") && !Find("Buttons/SortRuns")) << "nothing is dealt yet";
}

void Journey::WinAGame() {
    WishForAGoodHand(Get<ActiveGameModel>()->MyPosition);
    client->Play(1);
    EXPECT_EQ(TextOf("Single/Winner/Name"), World().AccountOf(Guest).name);
    EXPECT_FALSE(Find("Buttons/SortRuns") || Find("Buttons/SortPairs")) << "there is nothing to sort";
    EXPECT_GT(Sum("win"), 0);
}

void Journey::SendAGift() {
    WaitUntil([&] { return !Find("EndGamePopup") && Get<ActiveGameModel>()->IsGameActive; });
    Wait(2);
    EXPECT_TRUE(Find("Buttons/SortRuns") && Find("Buttons/SortPairs"));
    Press("Gift", FindAll("Player/Gift").at(1)->Parent());    // the first is the own one
    WaitFor("Cells/Flirt");
    Wait(0.5);
    Press("Title", FindAll("Cells/Flirt").front());
    Wait(2);    // the gift flies
    EXPECT_EQ(Sum("gift"), -1000);
    EXPECT_FALSE(Find("ProfileView"));
}

void Journey::MakeAFriend() {
    const std::int64_t friendId = Server().AskToBeFriends(Guest);
    PressOnceThere("FriendInComingNotification/Notice/Accept");
    PressOnceThere("BasicPopupView/Popup/Buttons/Right");
    EXPECT_TRUE(World().AccountOf(Guest).friends.contains(friendId));
}

void Journey::LeaveTheTable() {
    Press("MenuButton");
    Press("Menu/Leave");
    Press("BasicPopupView/Popup/Buttons/Right");
    WaitUntilAt(ContextType::Menu);
    PressOnceThere("RateUs/Popup/Later");
    Press("LobbyView/SafeArea/Back");
    WaitUntil([] { return !Find("LobbyView"); });
    ExpectHome();
    EXPECT_EQ(TextOf("FriendsOnline/Count"), "1");
}

// --- from the home screen

void Journey::BuyChips() {
    Press("HudView/SafeArea/Store");
    PressOnceThere("SmallPacks/Pack2");
    PressOnceThere("Sheet/Buy");
    PressOnceThere("LoyaltyMainView/SafeArea/Stage/Close");    // which shows the purchase's points
    EXPECT_EQ(Sum("purchase"), 60'000);
    ExpectHome();
}

void Journey::WatchAVideo() {
    Press("MainView/SafeArea/Video");
    WaitFor("PracticeAd");
    Wait(standin::PracticeAd::Seconds + 1);
    Press("PracticeAd/SafeArea/Close");
    EXPECT_EQ(Sum("video"), standin::Videos().prize);
    ExpectHome();
}

void Journey::SpinTheWheel() {
    Press("FortuneWheelButton/SafeArea/Free");
    PressOnceThere("Wheels/Rows/Free0/Page/FreeWheel/Middle");
    WaitFor("PracticeAd");
    Wait(standin::PracticeAd::Seconds + 1);
    Press("PracticeAd/SafeArea/Close");
    const auto waitFor = [](const char* key) {
        return [key] { return TextOf("Bought/FreeWheel/Middle/Label") == Util::Localized(key); };
    };
    WaitUntil(waitFor("fortune_wheel_spin"));
    Wait(2);
    Press("Bought/FreeWheel/Middle");
    WaitUntil(waitFor("fortune_wheel_button_collect"));
    Press("Bought/FreeWheel/Middle");
    PressOnceThere("FortuneWheel/SafeArea/Close");
    EXPECT_EQ(World().Ledger("wheel").size(), 1u);
    ExpectHome();
}

void Journey::WinATournamentRound() {
    Press("TournamentCard/Join");
    WaitFor("TournamentLobbyView");
    WaitUntilAt(ContextType::Menu);
    Wait(0.5);    // he looks
    Press("Silver/Join");
    WishForAGoodHand(0);
    PressOnceThere("Stage/Play");
    WaitUntilAt(ContextType::Game);
    client->Play(1);
    PressOnceThere("TournamentEndGameView/Panel/Leave");
    WaitUntilAt(ContextType::Menu);
    WaitFor("TournamentWinView");
    Wait(8);    // the ladder moves
    Press("TournamentWinView/SafeArea/Ok");
    EXPECT_EQ(TextOf("Stage/Play/Label"), "2. oyunu oyna");
    Press("TournamentLobbyView/Controls/Back");
    WaitUntil([] { return !Find("TournamentLobbyView"); });
    EXPECT_EQ(Sum("tournament-fee"), -10'000);
    ExpectHome();
}

void Journey::LookAtTheBoards() {
    Press("LeftButtons/Leaderboard");
    WaitFor("ThisWeek/Boards/Chips/Area/List/Rows/Row");
    EXPECT_EQ(TextOf("Own/Name", &TheOnly("ThisWeek/Boards/Chips")), TextOf("HudView/SafeArea/Profile/Name"));
    Press("LastWeekTab");
    EXPECT_TRUE(Find("LastWeek/Chips/Area/List/Rows/Row"));
    Press("Top100View/SafeArea/Close");
    ExpectHome();
}

void Journey::VisitTheClub() {
    Press("LeftButtons/Club");
    Wait(3);
    EXPECT_EQ(TextOf("LoyaltyMainView/SafeArea/Stage/Ring/Points"), ClubPoints());
    Press("LoyaltyMainView/SafeArea/Stage/Close");
    ExpectHome();
}

void Journey::ChangeTheSettings() {
    Press("RightButtons/Settings");
    Press("Invitations/Switch");
    Press("Languages");
    Press("Label", FindAll("Languages/List/Window/Rows/Row").at(1));
    EXPECT_EQ(TextOf("SettingsView/Popup/Title"), "Settings");
    Press("SettingsView/Popup/Close");
    EXPECT_EQ(TextOf("PlayNow/Label"), "Play Now");
    ExpectHome();
}

void Journey::WriteToSupport() {
    Press("RightButtons/Feedback");
    TypeInto("FeedbackView/Popup/Email", "ada@example.com");
    TypeInto("FeedbackView/Popup/Message", "What a lovely evening!");
    Press("FeedbackView/Popup/Send");
    PressOnceThere("BasicPopupView/Popup/Buttons/Right");
    const auto letters = World().Backend().Requests("feedback");
    ASSERT_EQ(letters.size(), 1u);
    EXPECT_EQ(letters[0].Value("user_message"), "What a lovely evening!");
    ExpectHome();
}

void Journey::Quit() {
    PressKey(engine::Key::Escape);
    Press("BasicPopupView/Popup/Buttons/Left");
    EXPECT_TRUE(engine::application.IsQuitting());
}

// --- later

void Journey::FindAllOfItAgain() {
    Restart();
    WaitFor("Ways/Guest");
    Wait(1);
    EXPECT_FALSE(Find("LegalView"));
    Press("Ways/Guest");
    WaitUntilAt(ContextType::Menu);
    ClosePopups();
    ExpectHome();
    EXPECT_EQ(World().Ledger("daily-bonus").size(), 1u);
    EXPECT_EQ(TextOf("FriendsOnline/Count"), "1");
    EXPECT_EQ(TextOf("TournamentCard/Join/Content/Label"), "Devam et");
    VisitTheClub();
    Press("RightButtons/Settings");
    EXPECT_FALSE(TheOnly("Invitations/Switch").Get<UiSwitchButton>()->IsOn());
    EXPECT_TRUE(TheOnly("Chat/Switch").Get<UiSwitchButton>()->IsOn());
    Press("SettingsView/Popup/Close");
}

// The log names each count, but for those of the first frames, before the test began to read it.
void Journey::ExpectEveryCountOnce() {
    Wait(6);    // until the next batch has gone
    std::multiset<std::string> made, arrived;
    std::istringstream log(Log());
    constexpr std::string_view mark = "EVENT: ";
    for (std::string line; std::getline(log, line);)
        if (const std::size_t start = line.find(mark); start != line.npos)
            made.insert(line.substr(start + mark.size()));
    for (const standin::TrackedRecord& record : World().Kit().Tracked()) {
        EXPECT_EQ(record.arrivals, 1) << record.json;
        arrived.insert(AnalyticsEvent{.Counter = record.Member("counter"),
                                      .Kingdom = record.Member("kingdom"),
                                      .Phylum = record.Member("phylum"),
                                      .Class = record.Member("class"),
                                      .Family = record.Member("family"),
                                      .Genus = record.Member("genus"),
                                      .Value = std::stoll("0" + record.Member("value")),
                                      .Attribute = record.Member("attribute")}
                           .ToString());
    }
    EXPECT_GT(made.size(), 50u);
    for (const std::string& count : std::set(made.begin(), made.end()))
        EXPECT_EQ(arrived.count(count), made.count(count)) << count;
}

TEST_F(Journey, LeadsThroughAnEveningAndBackToIt) {
    StartForTheFirstTime();
    TakeTheDailyBonus();
    SitDownInARoom();
    WinAGame();
    SendAGift();
    MakeAFriend();
    LeaveTheTable();
    const std::string profile = engine::Split(engine::files::DataDirectory(), "/").back();
    EXPECT_THAT(flushed, testing::ElementsAre(testing::StartsWith("secrets.key"), profile));
    BuyChips();
    WatchAVideo();
    SpinTheWheel();
    WinATournamentRound();
    LookAtTheBoards();
    VisitTheClub();
    ChangeTheSettings();
    WriteToSupport();
    Quit();
    FindAllOfItAgain();
    ExpectEveryCountOnce();
}

}    // namespace
}    // namespace tests
