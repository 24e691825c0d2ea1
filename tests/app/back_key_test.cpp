#include "ads/game/AdScreens.h"
#include "ads/game/ITapJoyService.h"
#include "engine/device/push.h"
#include "engine/input/collider.h"
#include "engine/render/draw_list.h"
#include "engine/ui/rectangle.h"
#include "lobby/LobbyScreens.h"
#include "server_link/models/UserModel.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Constants.h"
#include "social/SocialScreens.h"
#include "social/models/TournamentOffersModel.h"
#include "standin/push.h"
#include "store/StoreScreens.h"
#include "store/models/PromotionModels.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ChatMessageModel.h"
#include "table/screen/EndGamePopupController.h"
#include "table/screen/TableScreens.h"
#include "tests/support/client/whole_client_fixture.h"
#include "web_api/AccountScreens.h"
#include "web_api/models/TosPpModel.h"
#include "web_api/models/UserBannedData.h"

namespace tests {
namespace {

using namespace Tessaro;
using enum PopupButtonType;

constexpr char Message[] = "BasicPopupView";

// The key does what the close button of the thing in front does: nothing where that has none, and never something
// behind it.
class BackKeyTest : public WholeClientTest {
protected:
    struct Screen {
        const char* view;
        std::function<void()> open, close;
        bool hasCloseButton = true;
    };
    template <class T> Screen ScreenOf(const char* view, std::function<void()> prepare = [] {}) {
        return {view, [this, prepare] { prepare(), OpenScreen<T>(); }, [this] { CloseScreen<T>(); }};
    }
    template <class T> Screen Unclosable(const char* view, std::function<void()> prepare = [] {}) {
        Screen screen = ScreenOf<T>(view, prepare);
        screen.hasCloseButton = false;
        return screen;
    }

    BackKeyTest() {
        push->permission = engine::PushPermission::Authorized;
        engine::push = push;
    }
    ~BackKeyTest() override { engine::push = std::make_shared<engine::Push>(); }

    void Start(const standin::WorldOptions& world = standin::WorldOptions::Calm()) {
        StartAtLogin(world);
        World().Kit().Assign("fortune_wheel_experiment", {.variables = {{"IsActive", "true"}}});
        World().Kit().Assign("tapjoy_promo_multipliers_kovela",
                             {.variables = {{"currency_type", "Chip"}, {"multiplier", "3"}}});
        GoHome();
    }
    void Say(const std::optional<BasicPopupButton>& left, const std::optional<BasicPopupButton>& right) {
        const auto model = BasicPopupModel::Builder().SetMessage("Merhaba").WithBackground().Build();
        model->LeftButton = left;
        model->RightButton = right;
        Get<IBasicPopupManager>()->CreateBasicPopup(model);
        WaitFor(Message);
        Wait(0.5);
    }

    const std::shared_ptr<standin::Push> push = std::make_shared<standin::Push>();
};

TEST_F(BackKeyTest, ClosesWhatHasACloseButton) {
    Start();
    const auto setPolicy = [this](bool isPolicy) {
        return [=, this] { Get<TosPpModel>()->WillCorvanePpShow = isPolicy; };
    };
    const auto banned = [this](const char* type, bool hasCloseButton) {    // the notice opens by itself
        return Screen{"BanPopup", [=, this] { Get<UserBannedData>()->SetData(type, "", ""); },
                      [this] { CloseScreen<IBanPopupController>(); }, hasCloseButton};
    };
    const Screen screens[] = {
        ScreenOf<ISettingsController>("SettingsView"),
        ScreenOf<IFeedbackController>("FeedbackView"),
        ScreenOf<IStoreController>("StoreView"),
        ScreenOf<IFriendsController>("FriendsView"),
        ScreenOf<ITop100Controller>("Top100View"),
        ScreenOf<ILoyaltyMainController>("LoyaltyMainView"),
        ScreenOf<ITournamentInfoController>("TournamentInfoView"),
        ScreenOf<ITournamentWinController>("TournamentWinView"),
        ScreenOf<ILevelUpController>("LevelUp"),
        ScreenOf<IGdprPopupController>("GdprView"),
        ScreenOf<IFullPotPopupController>("FullPotPopup", [this] { Server().SetFullPot(3600); }),
        ScreenOf<INotificationConsentPopupController>("NotificationConsentView",
                                                      [this] { push->permission = engine::PushPermission::Denied; }),
        ScreenOf<IInvitePopUpController>("SharePopUp",
                                         [this] { Get<InviteVaroModel>()->Source = PopupSource::FriendsView; }),
        ScreenOf<IOfferWallPromoPopUpController>(
            "OfferWallPromoView", [this] { Get<ITapJoyService>()->SetHasPromoOpenedInThisLoginSession(false); }),
        ScreenOf<IWatchAdPopupController>("WatchAdPopupView",
                                          [this] {
                                              Get<WatchAdVaroModel>()->IsAfterGame = true;
                                              Get<WatchAdVaroModel>()->Source = PopupSource::AfterGame;
                                          }),
        ScreenOf<IFortuneWheelScrollController>("FortuneWheel"),
        ScreenOf<ILegalController>("LegalView/Policy", setPolicy(true)),
        Unclosable<ILegalController>("LegalView/Terms", setPolicy(false)),
        banned(Constants::ChatBanKey, /*hasCloseButton=*/true),
        banned(Constants::PermanentBanKey, /*hasCloseButton=*/false),
    };
    for (const Screen& screen : screens) {
        screen.open();
        WaitFor(screen.view);
        Wait(0.5);
        PressKey(engine::Key::Escape);
        EXPECT_EQ(!Find(screen.view), screen.hasCloseButton) << screen.view;
        EXPECT_FALSE(Find(Message)) << "behind " << screen.view << " the home screen asks whether to quit";
        screen.close();
        Wait(0.5);
    }
}

TEST_F(BackKeyTest, PressesTheButtonOfAMessageThatOnlyClosesIt) {
    Start();
    std::string pressed;
    const auto button = [&](PopupButtonType type, const char* name) {
        return Messages::ClosingButton(type, [&pressed, name] { pressed += name; }, type == GreenWithText ? name : "");
    };
    BasicPopupButton reconnect = button(Check, "reconnect");
    reconnect.GreysPopup = true;
    const struct {
        std::optional<BasicPopupButton> left, right;
        const char* pressed;
    } cases[] = {{{}, button(Check, "read"), "read"},
                 {button(Close, "no"), {}, "no"},
                 {button(Close, "stay"), button(Check, "leave"), "stay"},
                 {button(Check, "quit"), button(Close, "stay"), "stay"},
                 {button(GreenWithText, "buy"), button(Close, "no"), "no"},
                 {{}, button(GreenWithText, "update"), ""},
                 {{}, reconnect, ""},
                 {button(GreenWithText, "leave"), button(GreenWithText, "go on"), ""}};
    for (const auto& [left, right, expected] : cases) {
        Say(left, right);
        PressKey(engine::Key::Escape);
        EXPECT_EQ(std::exchange(pressed, ""), expected);
        EXPECT_EQ(FindAll(Message).size(), *expected ? 0u : 1u) << "or the home screen asks whether to quit";
        Get<IBasicPopupManager>()->Dispose();
        Wait(0.1);
    }

    // What opened last needn't lie in front.
    OpenScreen<ISettingsController>();
    Wait(0.5);
    Say({}, button(Check, "read"));
    PressKey(engine::Key::Escape);
    EXPECT_TRUE(Find(Message) && !Find("SettingsView"));

    Get<IBasicPopupManager>()->Dispose();
    Get<TournamentOffersModel>()->SetOffers({TournamentOfferModel{}});
    OpenScreen<ITournamentOfferController>();
    WaitFor("TournamentOfferView");
    PressKey(engine::Key::Escape);
    EXPECT_TRUE(Find(Message)) << "giving up the run is asked for first";
    PressKey(engine::Key::Escape);
    EXPECT_TRUE(Find("TournamentOfferView") && !Find(Message));
}

TEST_F(BackKeyTest, LeavesTheTableOnlyWhenNothingLiesOverIt) {
    auto world = standin::WorldOptions::Calm();
    world.game.computerPlayers = 0;
    Start(world);
    PlayNow();
    const Screen screens[] = {ScreenOf<IStoreController>("InGameStoreView"), ScreenOf<IChatController>("ChatView"),
                              ScreenOf<ISettingsController>("SettingsView")};
    for (const Screen& screen : screens) {
        screen.open();
        WaitFor(screen.view);
        CloseScreen<IStartGamePopupController>();    // as between any two games
        OpenScreen<IStartGamePopupController>();
        WaitFor("StartGamePopup");
        Wait(0.5);
        PressKey(engine::Key::Escape);
        Wait(1);
        EXPECT_FALSE(Find(screen.view)) << screen.view;
        ASSERT_TRUE(IsAt(ContextType::Game)) << screen.view;
    }
    PressKey(engine::Key::Escape);
    WaitUntilAt(ContextType::Menu);
}

// Whichever came first: the offer lies lowest, and a message above the panels between two games.
TEST_F(BackKeyTest, TakesAMessageAtTheTableBeforeTheOffer) {
    auto world = standin::WorldOptions::Calm();
    world.game.computerPlayers = 0;
    Start(world);
    PlayNow();
    Say({}, Messages::ClosingButton(Check));
    CloseScreen<IStartGamePopupController>();
    OpenScreen<IStartGamePopupController>();
    const auto game = Get<ActiveGameModel>();
    const auto user = Get<UserModel>();
    user->UpdateChip(game->GameCost - user->Chips, {});    // which brings the offer
    WaitFor("StartGamePopup");
    Wait(0.5);
    Click("StartGamePopup/Panel/Values/Leave");
    Wait(1);
    ASSERT_TRUE(IsAt(ContextType::Game)) << "the message covers it";
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find(Message));

    game->SetGameState(ActiveGameModel::State::Playing);
    const engine::Rectangle& offer = engine::Rectangle::Of(WaitFor("InGameCampaign/SafeArea/Place/Panel"));
    Press("TimeBonus/BesideRack/SafeArea/CollectButton");
    ASSERT_TRUE(Find("ChestList"));
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("ChestList"));
    EXPECT_EQ(offer.AnchoredPosition().y, 0) << "the chest lies over it";
    Press("MenuButton");
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("BasicGameView/SafeArea/Menu"));
    EXPECT_EQ(offer.AnchoredPosition().y, 0) << "the menu lies over it";

    game->SetGameState(ActiveGameModel::State::Ending);
    game->LastEndGameData = std::make_shared<WinnerData>(WinnerData{{}, game->GetPlayers(), 0, false, 1000, 0});
    OpenScreen<EndGamePopupController>();
    WaitFor("EndGamePopup/Popup");
    PressKey(engine::Key::Escape);
    EXPECT_EQ(offer.AnchoredPosition().y, 0) << "the winner is shown over it";
    CloseScreen<EndGamePopupController>();
    game->SetGameState(ActiveGameModel::State::Playing);

    // What the player reads or answers lies over the offer, and takes no key.
    Server().AskToBeFriends(Guest);
    WaitFor("FriendInComingNotification");
    const auto message = std::make_shared<ChatMessageModel>();
    message->Content = "Selam";
    message->SenderPosition = 2;    // opposite
    game->ShowChatBubble(message);
    Wait(0.3);
    const auto placeOf = [](const char* view) {    // from the back
        const Node& node = TheOnly(view);
        const auto& entries = engine::drawList.Entries();
        const auto isInside = [&](const auto& entry) { return entry.component->GetNode().IsInside(node); };
        return std::ranges::find_if(entries, isInside) - entries.begin();
    };
    EXPECT_LT(placeOf("InGameCampaign"), placeOf("Seat/Bubble"));
    EXPECT_LT(placeOf("Seat/Bubble"), placeOf("FriendInComingNotification"));
    const Node& bubble = TheOnly("Bubble/Pop/Bubble");
    const engine::Vec2 lowerLeft = engine::ShownArea(bubble).Position() * 0.9f;
    const engine::Component* hit = engine::drawList.HitAt(bubble.World().Point(lowerLeft).XY());
    EXPECT_TRUE(hit && &hit->GetNode() == &bubble) << "a press on it would buy what the offer has below";
    PressKey(engine::Key::Escape);
    EXPECT_GT(offer.AnchoredPosition().y, 0) << "it folds";
    EXPECT_TRUE(IsAt(ContextType::Game));
}

}    // namespace
}    // namespace tests
