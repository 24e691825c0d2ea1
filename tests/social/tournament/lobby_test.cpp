#include "engine/render/draw_list.h"
#include "engine/ui/image.h"
#include "server_link/requests/IRequestService.h"
#include "shell/screens/ITransitionController.h"
#include "shell/ui/ButtonBase.h"
#include "social/models/TournamentInfoModel.h"
#include "social/models/TournamentMatchMakeModel.h"
#include "social/models/TournamentOffersModel.h"
#include "social/tournament/ITournamentTimeManager.h"
#include "store/models/PostPurchaseData.h"
#include "store/models/ProductsData.h"
#include "store/models/StoreData.h"
#include "table/model/ActiveGameModel.h"
#include "tests/social/tournament/tournament_fixture.h"
#include "tests/support/fakes/store_services.h"
#include "web_api/models/TosPpModel.h"

namespace Tessaro {
namespace {

class TournamentLobby : public tests::TournamentTest {
protected:
    static void BeAskedToPay(standin::Account& guest) {
        guest.chips = 4'400;
        guest.run = standin::TournamentRun{.lives = 0};
    }
    // Where the finger is, until he has seen what came.
    void TapOn(double pause, const char* next) {
        constexpr double toReact = 0.35;
        double seen = 0;
        WaitUntil([&] {
            engine::input.Press(engine::input.Position());
            engine::input.Wait();
            engine::input.Release();
            while (!engine::input.IsIdle()) Step(0);
            Wait(pause - FrameTime);
            if (Find(next) && IsAt(ContextType::Menu)) seen += pause;
            return seen >= toReact;
        });
    }
    void GoToTheStoreForAHeart() {
        OpenOffers();
        Press("Single/Buy");
        Answer("tournament_offer_not_enough_chips");
        WaitFor("StoreView");
        Wait(0.5);
    }
};

TEST_F(TournamentLobby, TellsWhatTheServerRefuses) {
    StartWith([](standin::Account& guest) { guest.diamonds = 9; });
    OpenLobby();
    const struct {
        int command, code;
        const char* key;    // null: nothing is shown
    } refusals[] = {{5000, -1, "tournament_inactive_error"},         {5000, -2, "tournament_invalid_payment_error"},
                    {5000, -5, "tournament_level_warning_text"},     {5000, -6, nullptr},
                    {5000, -7, "tournament_general_error"},          {5000, -10, "tournament_attend_limit"},
                    {5001, -1, "tournament_inactive_error"},         {5001, -2, "tournament_general_error"},
                    {5001, -6, "tournament_insufficient_live_error"}};
    for (const auto& [command, code, key] : refusals) {
        SCOPED_TRACE(code);
        Server().Send(engine::Format(R"({{"command":{0},"error_code":{1}}})", command, code));
        if (key) Answer(key, Get<TournamentInfoModel>()->MinLevel);
        else Wait(1);
        EXPECT_FALSE(Find("BasicPopupView"));
    }

    Get<TournamentInfoModel>()->CanJoinSilverTournament = false;
    Press("Silver/Join");
    EXPECT_EQ(CurrentRun(), nullptr);
    Press("Gold/Join");
    Answer("tournament_insufficient_diamond_error");
    EXPECT_THAT(Log(), testing::HasSubstr("StoreController"));
    EXPECT_EQ(Get<StoreData>()->NotEnoughReason, "tournament_gold_entry");
}

TEST_F(TournamentLobby, SellsNoEntryToWhoTapsOnUntilHeSeesIt) {
    StartWith([](standin::Account& guest) { guest.diamonds = 500; });
    for (const double pause : {0.1, 0.15, 0.2, 0.3, 0.35}) {
        SCOPED_TRACE(pause);
        Click("TournamentCard/Join");
        TapOn(pause, "TournamentLobbyView/Selection");
        PressKey(engine::Key::Escape);
        WaitUntil([] { return !Find("TournamentLobbyView"); });
        WaitUntilAt(ContextType::Menu);
        ASSERT_THAT(Sent(ServerCommands::TournamentJoin), testing::IsEmpty());
    }

    OpenLobby();
    Press("Gold/Join");
    WaitFor("TournamentLobbyView/Run");
    for (const double pause : {0.1, 0.2, 0.35}) {
        SCOPED_TRACE(pause);
        World().ChangeAccount(Guest, [](standin::Account& guest) {
            guest.run = standin::TournamentRun{.currency = Currency::Diamonds, .lives = 2, .wins = 5, .isWon = true};
        });
        LoseLineAndReconnect(ContextType::Menu);
        OpenLobby();
        WaitFor("Popup/Claim");
        Get<IRemoteLayer>()->Pause();    // a slow line
        Press("Popup/Claim");
        WaitUntil([] { return !Find("TournamentFinalPrizeView"); });
        Click("Stage/Play");
        Wait(0.5);
        Get<IRemoteLayer>()->Resume();
        TapOn(pause, "TournamentLobbyView/Selection");
        Wait(1);
        EXPECT_THAT(Sent(ServerCommands::TournamentMatchMake), testing::IsEmpty()) << "there was no game to play";
        EXPECT_EQ(World().Ledger("tournament-fee").size(), 1u);
    }
}

TEST_F(TournamentLobby, IsLeftInTheMiddleOfARunAlsoAfterAVisitToARoom) {
    StartWith([](standin::Account&) {});
    const auto leave = [this](const char* lobby) {
        PressKey(engine::Key::Escape);
        WaitUntil([=] { return !Find(lobby); });
        WaitUntilAt(ContextType::Menu);
    };
    OpenLobby();
    leave("TournamentLobbyView");
    Press("ClassicCard/Join");
    WaitFor("LobbyView");
    WaitUntilAt(ContextType::Menu);
    leave("LobbyView");

    OpenLobby();
    Press("Silver/Join");
    WaitFor("TournamentLobbyView/Run");
    leave("TournamentLobbyView");
}

TEST_F(TournamentLobby, SearchesUntilCancelledAndRevealsAsManyAsThereAreSlots) {
    StartInRun({.lives = 3});
    Press("Stage/Play");
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("TournamentMatchMakeView"));

    Server().Do(standin::Fault::NoOpponents);
    Press("Stage/Play");
    Answer("tournament_not_found_opponent_error");
    EXPECT_FALSE(Find("TournamentMatchMakeView"));

    const auto names = [] {
        return TextOf("Opponent1/Name") + " " + TextOf("Opponent2/Name") + " " + TextOf("Opponent3/Name");
    };
    const auto search = [&](std::vector<TournamentMatchMakePlayer> opponents) {
        Press("Stage/Play");
        EXPECT_EQ(names(), "--- --- ---");
        Get<TournamentMatchMakeModel>()->SetOpponents(std::move(opponents));
        EXPECT_FALSE(Find("Stage/Cancel"));
    };
    const auto named = [](const char* name) { return TournamentMatchMakePlayer{name, "", "7", false, true}; };
    Server().Do(standin::Fault::Silence);
    search({named("<b>A"), named("B"), named("C"), named("D")});
    Wait(3.9);
    EXPECT_EQ(names(), "<b>A B ---");
    EXPECT_TRUE(Find("Opponent1/SilverCrown") && Find("Opponent1/Window/First/Picture"));
    EXPECT_EQ(TheOnly("Opponent1/Window/First").LocalScale().x, 1);    // the picture has stopped in its frame
    Wait(0.2);
    EXPECT_EQ(names(), "<b>A B C");

    Get<ActiveGameModel>()->JoinTableError(5);    // joining the opponents' table fails
    Answer("join_table_error_5");
    EXPECT_FALSE(Find("TournamentMatchMakeView"));
    search({named("E")});
    Wait(4.1);
    EXPECT_EQ(names(), "E --- ---");
    EXPECT_FALSE(Find("Opponent2/SilverCrown"));
}

TEST_F(TournamentLobby, SaysWhenTheTableOfTheOpponentsDoesNotCome) {
    StartInRun({.lives = 3});
    for (const bool isOver : {false, true}) {
        FindOpponents();
        Get<IRequestService>()->SendReturnToRoom();    // so the server seats nobody
        Wait(1);
        if (isOver) Server().EndTournament();
        Wait(15);
        EXPECT_FALSE(Find("BasicPopupView"));
        Answer(isOver ? "tournament_silver_closed_text" : "tournament_not_found_opponent_error");
        EXPECT_FALSE(Find("TournamentMatchMakeView") || Find("BasicPopupView"));
    }
    WaitUntil([&] { return !Find("TournamentLobbyView") && IsAt(ContextType::Menu); });
}

TEST_F(TournamentLobby, SaysOnceThatTimeIsUpDuringASearch) {
    StartWith([](standin::Account&) {});
    for (const bool isRefusedFirst : {false, true}) {
        SCOPED_TRACE(isRefusedFirst);
        OpenLobby();
        Press("Silver/Join");
        WaitFor("TournamentLobbyView/Run");
        Wait(0.5);
        Press("Stage/Play");
        if (isRefusedFirst) {
            Server().Send(R"({"command":5001,"error_code":-1})");
            WaitFor("BasicPopupView");
        }
        Server().EndTournament();
        Wait(1);
        EXPECT_EQ(FindAll("BasicPopupView").size(), 1u);
        Answer("tournament_silver_closed_text");
        WaitUntil([&] { return !Find("TournamentLobbyView") && IsAt(ContextType::Menu); });
        EXPECT_FALSE(Find("BasicPopupView"));
        Server().StartTournament();
        ClosePopups();
    }
}

TEST_F(TournamentLobby, FillsTheOfferSlotsFromAnyListAndAsksBeforeGivingUp) {
    StartWith([](standin::Account& guest) { guest.run = standin::TournamentRun{.lives = 0}; });
    const struct {
        std::vector<int> lives;
        const char *slots, *question;    // that is open when the offers end
    } cases[] = {{{3, 1}, "1 can, 3 can", "Popup/Close"},
                 {{2}, "2 can, (not shown)", "Single/Buy"},
                 {{4, 2, 3}, "4 can, 2 can", "Popup/Close"},
                 {{5, 6, 1}, "1 can, 5 can", "Multiple/Buy"}};
    for (const auto& [lives, slots, question] : cases) {
        std::vector<TournamentOfferModel> offers;
        for (const int count : lives) offers.push_back({PaymentType::Chip, count, 1'000'000'000});
        Get<TournamentOffersModel>()->SetOffers(offers);
        OpenOffers();
        EXPECT_EQ(TextOf("Single/Lives") + ", " + TextOf("Multiple/Lives"), slots);
        Press(question);
        WaitFor("BasicPopupView");
        Wait(0.5);
        Get<TournamentOffersModel>()->Clear();
        Press("Controls/Back");
        WaitUntil([&] { return !Find("TournamentLobbyView") && IsAt(ContextType::Menu); });
    }

    Get<TournamentOffersModel>()->SetOffers({{PaymentType::Chip, 1, 100}});
    OpenLobby();
    Press("Popup/Close");
    Press("Popup/Buttons/Left");
    Press("Popup/Close");
    Answer("tournament_last_chance_text");
    Answer("tournament_lose_popup_text");
    EXPECT_THAT(Counted("tournament"), testing::Contains("tournament/silver/retry/1/reject").Times(1));
    EXPECT_FALSE(World().AccountOf(Guest).run);
}

TEST_F(TournamentLobby, SendsWhoCannotPayAnOfferToTheStoreAndTakesItAfterThePurchase) {
    StartWith(BeAskedToPay);
    OpenLobby();
    Get<PostPurchaseData>()->OnPostPurchase.Raise(PostPurchaseData::PurchaseCurrency::Diamond,
                                                  1);    // nothing is chosen
    Get<ProductsData>()->IsMobileProductsReady = false;
    Press("Single/Buy");
    Answer("tournament_offer_not_enough_chips");
    Answer("buy_chips_failure_no_backend_access");
    EXPECT_EQ(Get<StoreData>()->MinimumAmountForFilter(), 0) << "the store hasn't opened";

    Get<ProductsData>()->IsMobileProductsReady = true;
    Press("Single/Buy");
    Answer("tournament_offer_not_enough_chips");
    EXPECT_EQ(Get<StoreData>()->MinimumAmountForFilter(), 600);
    EXPECT_EQ(Get<StoreData>()->NotEnoughReason, "tournament_silver_retry");
    EXPECT_EQ(Sent(ServerCommands::TournamentOfferUserReaction).size(), 0u);

    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.chips = 5'000; });
    Get<PostPurchaseData>()->OnPostPurchase.Raise(PostPurchaseData::PurchaseCurrency::Chip, 600);
    WaitUntil([] { return !Find("TournamentOfferView"); });
    EXPECT_EQ(CurrentRun()->RemainingLifeCount, 1);
}

TEST_F(TournamentLobby, BuysNoHeartThatThePlayerNoLongerWants) {
    StartWith(BeAskedToPay);
    OpenLobby();
    const std::function<void()> waysBack[] = {
        [this] { Press("BasicPopupView/Popup/Buttons/Left"); },
        [this] { PressKey(engine::Key::Escape); },
        [this] {
            Answer("tournament_offer_not_enough_chips");
            Press("StoreView/Bar/Back");
        },
        [this] {
            Get<ProductsData>()->IsMobileProductsReady = false;
            Answer("tournament_offer_not_enough_chips");
            Answer("buy_chips_failure_no_backend_access");
        },
    };
    for (const auto& goBack : waysBack) {
        Press("Single/Buy");
        goBack();
        Get<PostPurchaseData>()->OnPostPurchase.Raise(PostPurchaseData::PurchaseCurrency::Chip, 25'000);
        const std::int64_t tooFew = std::exchange(Get<UserModel>()->Chips, 25'000);
        Get<IBillingService>()->OnItemPurchased.Raise("chips_2");
        Get<UserModel>()->Chips = tooFew;
        EXPECT_EQ(Sent(ServerCommands::TournamentOfferUserReaction).size(), 0u) << "way " << &goBack - waysBack;
    }
}

TEST_F(TournamentLobby, BuysAHeartForDiamondsOnlyWithDiamonds) {
    StartWith([](standin::Account& guest) {
        guest.diamonds = 4;
        guest.run = standin::TournamentRun{.currency = Currency::Diamonds, .lives = 0};
    });
    OpenOffers();
    const auto buy = [this](const char* tab) {
        Press("Single/Buy");
        Answer("tournament_offer_not_enough_diamonds");
        EXPECT_TRUE(Find("Tabs/Diamonds/Selection"));
        Press(tab);
        Press("SmallPacks/Pack2");
        Press("Sheet/Buy");
        WaitUntil([] { return !Find("StoreView"); });
        Wait(3);
    };
    buy("Tabs/Chips");
    EXPECT_EQ(Sent(ServerCommands::TournamentOfferUserReaction).size(), 0u);
    buy("Tabs/Diamonds");
    EXPECT_FALSE(Find("TournamentOfferView"));
    EXPECT_EQ(CurrentRun()->RemainingLifeCount, 1);
}

TEST_F(TournamentLobby, KeepsTheOffersWhileAPaymentIsOpen) {
    const auto openTheSheet = [this] {
        GoToTheStoreForAHeart();
        Press("SmallPacks/Pack2");
        WaitFor("Sheet/Buy");
        Wait(65);
        EXPECT_EQ(Get<TournamentOffersModel>()->GetOffers().size(), 2u);
    };
    StartWith(BeAskedToPay);
    openTheSheet();
    Press("Sheet/Cancel");
    Answer("tournament_lose_popup_text");    // in front of the store
    EXPECT_TRUE(Find("StoreView"));
    EXPECT_FALSE(World().AccountOf(Guest).run);

    World().ChangeAccount(Guest, BeAskedToPay);
    LoseLineAndReconnect(ContextType::Menu);
    openTheSheet();
    Press("Sheet/Buy");
    WaitUntil([] { return !Find("TournamentOfferView"); });
    EXPECT_EQ(CurrentRun()->RemainingLifeCount, 1);
    EXPECT_EQ(World().Ledger("tournament-lives").size(), 1u);
}

TEST_F(TournamentLobby, BuysTheHeartWhoseChipsComeWithoutAnAnswerToTheirVerification) {
    IgnoreErrors();
    StartWith(BeAskedToPay);
    GoToTheStoreForAHeart();
    World().Backend().Fail("npe/mobile_callback.php", standin::WebFault::LostAnswer().Times(1));
    Press("SmallPacks/Pack2");
    WaitFor("Sheet/Buy");
    Get<IRemoteLayer>()->Pause();    // the chips come after the failure
    Press("Sheet/Buy");
    WaitFor("BasicPopupView");
    Get<IRemoteLayer>()->Resume();
    Press("BasicPopupView/Popup/Buttons/Left");
    WaitUntil([] { return !Find("TournamentOfferView"); });
    ASSERT_TRUE(CurrentRun());
    EXPECT_EQ(CurrentRun()->RemainingLifeCount, 1);
    EXPECT_EQ(World().Ledger("tournament-lives").size(), 1u);
}

TEST_F(TournamentLobby, BuysAHeartOnceHoweverSlowTheAnswer) {
    StartWith([](standin::Account& guest) { guest.run = standin::TournamentRun{.lives = 0}; });
    OpenOffers();
    Wait(0.5);
    Get<IRemoteLayer>()->Pause();
    Click("Single/Buy");
    Click("Multiple/Buy");
    Wait(15);
    Get<IBillingService>()->OnItemPurchased.Raise("chips_2");    // an earlier purchase
    Get<IRemoteLayer>()->Resume();
    WaitUntil([] { return !Find("TournamentOfferView"); });
    EXPECT_EQ(Sent(ServerCommands::TournamentOfferUserReaction).size(), 1u);
}

TEST_F(TournamentLobby, TellsInFrontOfTheStoreThatTheTournamentIsOver) {
    StartWith(BeAskedToPay);
    GoToTheStoreForAHeart();
    Server().EndTournament();
    Answer("tournament_silver_closed_text");
    EXPECT_TRUE(Find("StoreView"));
    EXPECT_FALSE(Find("TournamentOfferView"));
}

TEST_F(TournamentLobby, LeadsHomeWithTheCurtainInFrontOfTheMessageThatItIsOver) {
    StartInRun({.lives = 2, .wins = 1});
    SitDown();
    Server().EndTournament();
    Press("MenuButton");
    Press("Menu/Leave");
    Answer("tournament_leave_table_text");
    const auto isInFront = [](const char* view) {
        const Node* seen = Find(view);
        return seen && engine::drawList.HitAt({0, 0})->GetNode().IsInside(*seen);
    };
    const auto isCurtain = [this](ITransitionController::State state) {
        return Get<ITransitionController>()->GetState() == state;
    };
    WaitUntil([&] { return Find("BasicPopupView") && isCurtain(ITransitionController::State::Closed); });
    EXPECT_TRUE(Find("TournamentLobbyView"));    // which closes by itself
    WaitUntil([&] { return isCurtain(ITransitionController::State::Closing); });
    EXPECT_TRUE(isInFront("TransitionView"));
    WaitUntil([&] { return isInFront("BasicPopupView"); });
    EXPECT_FALSE(Find("TournamentLobbyView"));
    Answer("tournament_silver_closed_text");
}

TEST_F(TournamentLobby, GivesUpNoRunWhoseHeartIsBeingPaidFor) {
    const auto billing = std::make_shared<fakes::Billing>();
    Replace<IBillingService>(billing);
    StartWith([](standin::Account& guest) { guest.run = standin::TournamentRun{.lives = 0}; });
    OpenOffers();
    billing->isVerifying = true;
    Wait(75);
    ASSERT_TRUE(Find("TournamentOfferView"));

    Get<IRemoteLayer>()->Pause();
    Click("Single/Buy");
    billing->isVerifying = false;
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("BasicPopupView")) << "what is bought can't be given up";
    Wait(11);
    Get<IRemoteLayer>()->Resume();
    WaitUntil([] { return !Find("TournamentOfferView"); });
    EXPECT_EQ(CurrentRun()->RemainingLifeCount, 1);
    EXPECT_EQ(Sent(ServerCommands::TournamentOfferUserReaction).size(), 1u);
}

TEST_F(TournamentLobby, SaysThatAHeartIsRefusedAndOffersItAgain) {
    StartWith([](standin::Account& guest) { guest.run = standin::TournamentRun{.lives = 0}; });
    OpenOffers();
    const std::int64_t chips = World().AccountOf(Guest).chips;
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.chips = 1; });    // spent on another device
    Press("Single/Buy");
    WaitFor("BasicPopupView");
    EXPECT_EQ(Get<UserModel>()->Chips, 1);
    Press("BasicPopupView/Popup/Buttons/Right");
    Get<PostPurchaseData>()->OnPostPurchase.Raise(PostPurchaseData::PurchaseCurrency::Chip, chips);
    EXPECT_EQ(Sent(ServerCommands::TournamentOfferUserReaction).size(), 1u) << "it takes another press";
    World().ChangeAccount(Guest, [&](standin::Account& guest) { guest.chips = chips; });
    Server().PushBalance(Guest);
    Wait(0.5);
    Press("Single/Buy");
    WaitUntil([] { return !Find("TournamentOfferView"); });
    EXPECT_EQ(CurrentRun()->RemainingLifeCount, 1);
}

TEST_F(TournamentLobby, SaysThatTheRunIsLostOnlyWhenTheServerHasAnswered) {
    const auto loseLastLife = [](standin::Account& guest) { guest.run = standin::TournamentRun{.lives = 0}; };
    const auto giveUp = [this] {
        Press("Popup/Close");
        Answer("tournament_last_chance_text");
    };
    StartWith(loseLastLife);
    for (const bool runsOut : {true, false}) {
        OpenOffers();
        if (runsOut) Wait(58);
        Server().Do(standin::Fault::Silence);
        if (!runsOut) giveUp();
        WaitUntil([] { return !Find("TournamentOfferView"); });
        WaitFor("BasicPopupView");
        World().ChangeAccount(Guest, loseLastLife);    // as if the request hadn't arrived either
        Server().Do(standin::Fault::None);
        Answer("disconnected");
        WaitUntilAt(ContextType::Menu);
    }

    OpenOffers();
    Get<IRemoteLayer>()->Pause();    // a slow line
    giveUp();
    Wait(5);
    EXPECT_FALSE(Find("BasicPopupView"));
    Get<IRemoteLayer>()->Resume();
    WaitFor("BasicPopupView");
    Click("BasicPopupView/Popup/Buttons/Right");    // which was meant for the lobby
    Answer("tournament_lose_popup_text");
    EXPECT_TRUE(Find("TournamentLobbyView/Selection"));
}

TEST_F(TournamentLobby, FollowsWhenTheNextTournamentBegins) {
    const auto begin = [this](int fee, int wins) {
        Server().Send(engine::Format(R"({{"command":5010,"error_code":0,"notifTypeId":1,"trnRoomInfo":{{)"
                                     R"("allowChipEnt":true,"entFeeChips":{0},"reqWinCount":{1},"active":true}}}})",
                                     fee, wins));
        WaitFor("BasicPopupView");
        Wait(0.5);
    };
    const auto readNotice = [this] { Press("BasicPopupView/Popup/Buttons/Right"); };
    const auto steps = [](const char* view) { return FindAll("Steps/Step", Find(view)).size(); };
    StartInRun({.lives = 3});
    for (const std::size_t wins : {5, 7}) {
        if (wins == 7) begin(20'000, 7), readNotice();
        EXPECT_EQ(steps("TournamentLobbyView"), wins);
        Press("Stage/Play");
        EXPECT_EQ(steps("TournamentMatchMakeView"), wins);
        if (wins == 5) Press("Stage/Cancel");
    }
    begin(20'000, 8);
    EXPECT_EQ(steps("TournamentMatchMakeView"), 8u) << "the search is open";
    EXPECT_EQ(MarkedStep("TournamentMatchMakeView"), "1");
    readNotice();
    Press("Stage/Cancel");
    Get<UserModel>()->SetActiveTournamentState(nullptr);
    WaitFor("TournamentLobbyView/Selection");
    const auto canJoin = [](const char* entry) { return TheOnly(entry).Get<ButtonBase>()->IsInteractable(); };
    EXPECT_TRUE(canJoin("Silver/Join"));
    EXPECT_FALSE(canJoin("Gold/Join")) << "the server has switched it off";
    Server().EndTournament();
    WaitUntil([&] { return !canJoin("Silver/Join"); });
    EXPECT_EQ(TextOf("Timer/Time"), "Yakında");
    begin(30'000, 7);
    readNotice();
    EXPECT_TRUE(canJoin("Silver/Join"));
    EXPECT_EQ(TextOf("Silver/Join/Content/Label"), Util::ChipFormat(30'000));
}

TEST_F(TournamentLobby, ShowsTheHeartsThatAreLeftAlsoThoseThatWereBought) {
    const auto fullHearts = [] {
        return std::ranges::count_if(FindAll("Hearts/Heart"), [](const Node* heart) {
            return heart->Get<engine::Image>()->GetSprite()->Name() == "ui/heart_full";
        });
    };
    StartInRun({.lives = 5});
    EXPECT_EQ(fullHearts(), 5);
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.run->lives = 2; });
    LoseLineAndReconnect(ContextType::Menu);
    OpenLobby();
    EXPECT_EQ(fullHearts(), 2);
}

TEST_F(TournamentLobby, ForgetsNewTermsOnceTheyAreReadInTheSettings) {
    StartWith([](standin::Account&) {});
    Get<TosPpModel>()->TosUpdated = true;
    OpenLobby();
    EXPECT_TRUE(Find("BottomBar/Settings/Icon/Badge"));
    Press("BottomBar/Settings");
    Press("Links/Terms");
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("BottomBar/Settings/Icon/Badge"));
}

TEST_F(TournamentLobby, CountsDownUntilTheTournamentEndsUnderThePlayer) {
    StartInRun({.lives = 3, .wins = 2});
    const auto clock = Get<ITournamentTimeManager>();
    Get<TournamentInfoModel>()->RemainingTime = 90'062;
    clock->Initialize(false);
    EXPECT_EQ(TextOf("Timer/Time"), "0:00:00");
    WaitUntil([] { return TextOf("Timer/Time") != "0:00:00"; });
    EXPECT_EQ(TextOf("Timer/Time"), "25:01:01");

    Server().EndTournament();
    WaitFor("BasicPopupView");
    Get<IRemoteLayer>()->Pause();    // a slow line
    Answer("tournament_silver_closed_text");
    const std::string last = clock->FormattedDate();
    WaitUntil([&] { return !Find("TournamentLobbyView"); });
    Get<IRemoteLayer>()->Resume();
    WaitUntilAt(ContextType::Menu);
    Wait(2);
    EXPECT_EQ(clock->FormattedDate(), last);
    EXPECT_FALSE(Get<TournamentLobbyModel>()->IsActive()) << "the next tournament's card would lead nowhere";

    LoseLineAndReconnect(ContextType::Menu);
    Answer("tournament_end_silver_text", 3);
    EXPECT_EQ(CurrentRun(), nullptr);
}

}    // namespace
}    // namespace Tessaro
