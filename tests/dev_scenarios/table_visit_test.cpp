#include <algorithm>
#include <source_location>

#include "core_runtime/results/Preconditions.h"
#include "engine/base/console.h"
#include "engine/input/collider.h"
#include "engine/ui/text.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/screens/ILoadingController.h"
#include "shell/screens/ITransitionController.h"
#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"
#include "table/screen/BasicGameProfileView.h"
#include "tests/support/client/whole_client_fixture.h"

using namespace dev_scenarios;
using namespace Tessaro;

namespace {

namespace Preconditions = Vantor::Core::ErrorHandling::Preconditions;

constexpr char Message[] = "BasicPopupView/Popup/Message/Text";
constexpr char No[] = "BasicPopupView/Popup/Buttons/Left", Yes[] = "BasicPopupView/Popup/Buttons/Right";

// A person at the whole client, who sees what is on the screen and has one finger. No error may be reported on the way.
class TableVisitTest : public tests::WholeClientFixture {
protected:
    void Start(const QuickGameOptions& options) {
        Preconditions::EnablePreconditionFailCallback([](const std::string& text) { ADD_FAILURE() << text; });
        _onConsoleLine = engine::console.Written.Subscribe([](const engine::ConsoleLine& line) {
            using enum engine::ConsoleKind;
            EXPECT_TRUE(line.kind == Plain || line.kind == Warning) << line.text;
        });
        client.emplace(options);
        _onLogLine = Logger::Subscribe(
            [](const std::string& line) { EXPECT_THAT(line, testing::Not(testing::HasSubstr(" | ERROR | "))); });
        game = client->Get<ActiveGameModel>();
    }
    ~TableVisitTest() override { Preconditions::DisablePreconditionFailCallback(); }

    void Wait(double seconds) {
        for (; seconds > 1e-6; seconds -= Frame) client->Step(Frame);
    }
    void WaitFor(const std::function<bool()>& isSo, double seconds,
                 const std::source_location& place = std::source_location::current()) {
        for (; !isSo(); seconds -= Frame) {
            if (seconds < 0) throw std::runtime_error("line " + std::to_string(place.line()) + " waits in vain");
            client->Step(Frame);
        }
    }
    bool IsAt(ContextType place) const {    // with nothing in front of it
        return client->Get<UserModel>()->CurrentContext == place && !client->Get<ILoadingController>()->IsActive() &&
               client->Get<ITransitionController>()->GetState() == ITransitionController::State::Closed;
    }

    static const engine::Node* Find(const std::string& path, const engine::Node* top = nullptr) {    // that is shown
        const engine::Node* found = nullptr;
        (top ? top : engine::scenes.Find("MainScene"))->Visit([&](const engine::Node& node) {
            if (!found && node.IsActiveInScene() && node.IsCalled(path)) found = &node;
        });
        return found;
    }
    static std::string Text(const std::string& path, const engine::Node* top = nullptr) {
        const engine::Node* node = Find(path, top);
        return node ? node->Get<engine::Text>()->GetText() : "";
    }

    void Press(const std::string& path, const engine::Node* top = nullptr) {
        const engine::Node* button = Find(path, top);
        if (!button) throw std::runtime_error(path + " isn't on the screen");
        const engine::Subscription onPress = engine::input.PressedOn.Subscribe([&](const engine::Node* hit) {
            EXPECT_TRUE(hit && hit->IsInside(*button)) << path << " lies under " << (hit ? hit->Name() : "nothing");
        });
        const auto* collider = button->Get<engine::BoxCollider>();
        const engine::Vec2 middle = (collider ? collider->Box() : engine::ShownArea(*button)).Center();
        engine::input.Press(engine::camera.ToScreen(button->World().Point(middle).XY()));
        engine::input.Wait();
        engine::input.Release();
        Wait(0.5);
    }
    void Choose(const std::string& entry) {
        if (!Find("SafeArea/Menu")) Press("MenuButton");
        Press("Menu/" + entry);
    }

    // From the bottom one to the right.
    static std::vector<const engine::Node*> Seats() {
        std::vector<const engine::Node*> seats;
        engine::scenes.Find("MainScene")->Visit([&](const engine::Node& node) {
            if (node.Get<BasicGameProfileView>()) seats.push_back(&node);
        });
        std::ranges::sort(seats, {}, [](const engine::Node* seat) {
            const engine::Vec3 place = seat->Position();
            return std::abs(place.x) > 3 ? (place.x > 0 ? 1 : 3) : place.y > 1 ? 2 : 0;
        });
        return seats;
    }
    static std::string Shown(const engine::Node* seat) {
        return Find("Sit", seat) ? "Sit" : Find("Invite", seat) ? "Invite" : Text("Player/Name", seat);
    }

    // The server's tables are numbered; it gives a free seat, or with -1 a place to watch from.
    void Enter(int table, int position) {
        WaitFor([&] { return IsAt(ContextType::Menu); }, 10);
        client->Get<IRequestService>()->SendJoinTable(position, table);
        WaitFor([&] { return IsAt(ContextType::Game); }, 10);
    }
    void WaitForDeal() {
        WaitFor([&] { return game->IsGameActive; }, 30);
        Wait(1);
    }

    static constexpr int EmptyTable = 1, PartnersTable = 3, FullTable = 4;    // with no, one and four computer players
    static constexpr double Frame = 0.1;
    std::optional<QuickGame> client;
    std::shared_ptr<ActiveGameModel> game;

private:
    engine::Subscription _onConsoleLine, _onLogLine;
};

TEST_F(TableVisitTest, EveryButtonCanBePressedAndTheTableLeftInEveryPhase) {
    QuickGameOptions options;
    options.own.computerPlayers = 2;
    options.own.gameStartTime = 2;
    options.own.deal.dealer = 0;
    Start(options);
    const auto pressAll = [&] {
        for (const char* entry : {"Buy", "Settings", "Feedback"}) Choose(entry);
        Press("ChatButton");
        EXPECT_FALSE(Find("SafeArea/Menu"));
        Press("Quick/Luck");
        EXPECT_EQ(Text("Bubble/Pop/Words", Seats()[0]), "Bol şans!");
        for (const char* button : {"Input/Send", "SpectatorsTab", "ChatTab", "ChatView/Close"}) Press(button);
        for (const engine::Node* seat : Seats())
            for (const char* button : {"Player/Plate", "Player/Gift", "Invite"})
                if (Find(button, seat)) Press(button, seat);
        EXPECT_TRUE(IsAt(ContextType::Game));
    };

    WaitFor([&] { return IsAt(ContextType::Game) && game->GetPlayers().size() == 3; }, 20);
    EXPECT_EQ(Shown(Seats()[3]), "Invite");
    pressAll();
    Press("Values/Leave");

    Enter(FullTable, 0);    // somebody makes room
    WaitForDeal();
    pressAll();
    Choose("Leave");
    Press(No);
    EXPECT_FALSE(Find("BasicPopupView"));
    engine::input.PressKey(engine::Key::Escape);
    Wait(0.5);
    Press(Yes);

    Enter(FullTable, 0);
    WaitForDeal();
    Choose("Leave");
    EXPECT_TRUE(Find(Message)) << "and the program ends with the question open";
}

TEST_F(TableVisitTest, WhoWatchesPartnersSitsDownAndWinsWithTheOneAcross) {
    QuickGameOptions options;
    options.wish = Wish::None;
    options.own.timeFactor = 0.5;    // to take a seat before the computer players do
    options.own.gameStartTime = 2;
    options.own.deal = {.hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51}, .indicator = 60, .dealer = 3};
    Start(options);
    Enter(PartnersTable, -1);
    WaitFor([&] { return game->GetPlayers().size() == 2; }, 5);
    const std::string first = Shown(Seats()[0]), partner = Shown(Seats()[1]);
    EXPECT_FALSE(Find("TimeBonus"));
    Press("Sit", Seats()[3]);
    EXPECT_TRUE(Find("TimeBonus"));
    EXPECT_EQ(Shown(Seats()[0]), "Oyuncu");
    EXPECT_EQ(Shown(Seats()[1]), first);
    EXPECT_EQ(Shown(Seats()[2]), partner);

    client->Play(1);
    Wait(1);
    EXPECT_THAT((std::array{Text("Pair/First/Name"), Text("Pair/Second/Name")}),
                testing::UnorderedElementsAre("Oyuncu", partner));
    Press("Popup/Leave");
    WaitFor([&] { return IsAt(ContextType::Menu); }, 4);
}

TEST_F(TableVisitTest, TheChestOpensAcrossALostConnectionAndItsChipsArrive) {
    constexpr char Time[] = "CollectButton/mainChestRemainingTime";
    QuickGameOptions options;
    options.own.gameStartTime = 2;
    options.own.bonusPlayed = 300 - 12;
    Start(options);
    WaitFor([&] { return IsAt(ContextType::Game); }, 10);
    WaitFor([&] { return Text(Time) == "00:10"; }, 10);
    client->Get<IRemoteLayer>()->ForceReconnect();
    Wait(2);
    EXPECT_EQ(Text(Time), "00:10");
    Press(Yes);
    WaitFor([&] { return Text(Time) == "Topla" && IsAt(ContextType::Game); }, 20);

    const std::int64_t chips = game->GetMyTablePlayer()->Chips;
    Press("CollectButton");
    std::vector<int> answers;
    const auto onMessage = client->Client().MessageApplied.Subscribe([&](int command) { answers.push_back(command); });
    WaitFor([&] { return Find(Message); }, 2);
    Wait(0.3);
    EXPECT_EQ(Text(Message), Util::Localized("time_bonus_alert", 100));
    EXPECT_THAT(answers, testing::Contains(1020)) << "the balance is asked for when the chips are there";
    EXPECT_EQ(client->Get<UserModel>()->Chips, chips + 100);
    EXPECT_EQ(game->GetMyTablePlayer()->Chips, chips + 100);
    EXPECT_EQ(Text("Player/Chips", Seats()[0]), Util::NumberToString(chips + 100));
    EXPECT_THAT(Text(Time), testing::StartsWith("09:5"));
    Press(Yes);
    Choose("Leave");
    Press(Yes);
    WaitFor([&] { return IsAt(ContextType::Menu); }, 4);
    EXPECT_FALSE(Find("TimeBonus"));
}

TEST_F(TableVisitTest, WhoIsSentAwayReadsWhyAndIsWelcomeAtTheNextTable) {
    QuickGameOptions options;
    options.wish = Wish::None;
    options.own.timeFactor = 10;
    options.own.computerPlayers = 0;
    Start(options);
    Enter(FullTable, 0);
    WaitFor([&] { return IsAt(ContextType::Menu); }, 20);
    EXPECT_EQ(Text("Doorway/Frame/Message"), Util::Localized("doorway_missed_turns"));

    Enter(EmptyTable, 0);
    client->OwnServer()->Send(R"({"command":2002,"error_code":0,"noChips":true})");
    Wait(3);
    Choose("Leave");    // instead of waiting
    WaitFor([&] { return IsAt(ContextType::Menu); }, 3);
    EXPECT_EQ(Text("Doorway/Frame/Message"), Util::Localized("doorway_no_chips"));

    Enter(EmptyTable, 0);
    Choose("Leave");
    WaitFor([&] { return IsAt(ContextType::Menu); }, 3);
    EXPECT_EQ(Text("Doorway/Frame/Message"), Util::Localized("doorway_choose"));
}

TEST_F(TableVisitTest, WhoHasNoChipsIsNotLeftWaitingForATable) {
    QuickGameOptions options;
    options.own.chips = 0;
    Start(options);
    WaitFor([&] { return IsAt(ContextType::Menu); }, 10);
    EXPECT_EQ(Text("Doorway/Frame/Message"), Util::Localized("doorway_no_table"));
}

}    // namespace
