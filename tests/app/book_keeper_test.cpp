#include "dev_scenarios/ScriptedPlayer.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "server_link/models/UserModel.h"
#include "shell/ui/ButtonBase.h"
#include "shell/utils/Util.h"
#include "social/models/TournamentInfoModel.h"
#include "standin/ads/practice_ad.h"
#include "standin/switches.h"
#include "store/models/PostPurchaseData.h"
#include "store/wheel/IFortuneWheelService.h"
#include "table/model/ActiveGameModel.h"
#include "tests/app/restless_fixture.h"
#include "tests/support/client/sellers.h"
#include "tests/support/seeds.h"

namespace tests {
namespace {

using namespace Tessaro;

constexpr char EndOfVideo[] = "PracticeAd/SafeArea/Close", FindOpponents[] = "Stage/Play", PayNow[] = "Sheet/Buy";
constexpr char DailyBonus[] = "DailyBonus", FortuneWheel[] = "FortuneWheel";    // surfaces of videos

// Buttons that lead from home to something that gives or costs.
struct Errand {
    std::string name;
    std::vector<std::string> buttons;
    const char* endPoint = "*";    // of the backend, that pays
    bool isAtTable = false;
};

// What comes between a payment and its goods.
constexpr const char* Troubles[] = {"close",      "silence",        "refuse-lines", "second-client",
                                    "fail * 503", "fail * hanging", "fail * slow",  "fail * lost-answer"};

// A guest signs in with Facebook; a Facebook player signs out, and in again as a guest.
const Errand BecomeSomebodyElse{"be somebody else", {"RightButtons/Settings", "Buttons/Facebook"}};

// Its popup opens after a sign-in, before anything else can be done.
const Errand DoubleDailyBonus{"double the daily bonus", {"WithAdFooter/Watch", EndOfVideo}, "dailybonus"};

std::vector<Errand> ErrandsTo(const std::vector<const Seller*>& sellers) {
    std::vector<Errand> errands{
        {"watch a video", {"MainView/SafeArea/Video", EndOfVideo}, "admob_ads.php"},
        {"spin for a video",
         {"FortuneWheelButton/SafeArea/Free", "FreeWheel/Middle", EndOfVideo, "Bought/FreeWheel/Middle",
          "Bought/FreeWheel/Middle"},
         "wheel/*"},
        {"spin for diamonds",
         {"FortuneWheelButton/SafeArea/Super", "SuperWheel/Middle", "Bought/SuperWheel/Middle",
          "Bought/SuperWheel/Middle"},
         "wheel/*"},
        {"play for silver", {"TournamentCard/Join", "Silver/Join", FindOpponents}},
        {"play for gold", {"TournamentCard/Join", "Gold/Join", FindOpponents}},
        {"buy a heart", {"TournamentCard/Join", "TournamentOfferView/Single/Buy"}},
        {"take the prize", {"TournamentCard/Join", "Popup/Claim"}},
        BecomeSomebodyElse,
    };
    for (const Seller* seller : sellers) {
        Errand& errand =
            errands.emplace_back("buy " + seller->productId, seller->way, "npe/mobile_callback.php", seller->isAtTable);
        errand.buttons.insert(errand.buttons.end(), {seller->buyButton, PayNow});
    }
    return errands;
}

// A player who buys, watches, claims, spins and plays, while everything fails. Whenever all is at rest on the home
// screen, it has to show what the stand-in's book says.
class BookKeeper : public RestlessFixture {
protected:
    // How many videos must have paid, and may have: one whose claim had no answer when the program ended may pay
    // nothing.
    struct Earned {
        int atLeast = 0, atMost = 0;
    };

    void Step(double seconds) override {
        RestlessFixture::Step(seconds);
        if (const std::string id = Get<UserModel>()->UserId; !id.empty()) _player = std::stoll(id);
    }

    void Watch() {
        _onOrder = client->Store().Ordered.Subscribe(
            [this](const standin::GooglePlay::Order& order) { _orders[_player].push_back(order.ids.productId); });
        _onEarned = client->Ads().Earned.Subscribe([this](const std::string& surface) {
            Tell("the video for " + surface + " is over");
            const bool isForChips = surface != DailyBonus && surface != FortuneWheel;
            Earned& earned = _videos[_player][isForChips ? "the home screen" : surface];
            ++earned.atLeast, ++earned.atMost;
        });
    }

    // --- what he does
    void Live(double seconds) {
        for (; seconds > 0; seconds -= 0.1) {
            if (Below(120) == 0) Disturb();
            Pass(0.1);
        }
    }
    void Hinder(const char* endPoint) {
        const std::string line =
            Below(3) ? engine::Format("fail {0} {1}", endPoint, OneOf({"lost-answer", "503", "closed-line", "hanging"}))
                     : OneOf(Troubles);
        Tell(line);
        standin::ThrowSwitch(World(), line);
    }
    void Disturb() {
        switch (Below(20)) {
            case 0:
            case 1:
            case 2:
            case 3: return DoMischief();
            case 4:
            case 5: return UpsetPhone();
            case 6:
            case 7: return MendPeers();
            case 8:
            case 9: return Pause();
            case 10: return StartAgain();
            case 11:
            case 12: return PressSomething();
            default: return Hinder("*");
        }
    }
    void StartAgain() {
        const bool isKilled = Below(2);
        Tell(isKilled ? "killed" : "restart");
        ForgetUnpaidVideos([](const std::string&) { return true; });
        if (isKilled) Kill();
        else Restart();
    }
    void ForgetUnpaidVideos(bool (*isLost)(const std::string& surface)) {
        for (auto& [player, videos] : _videos)
            for (auto& [surface, earned] : videos)
                if (isLost(surface))
                    earned.atLeast = std::min(earned.atLeast, PaidVideos(World().AccountOf(player), surface));
    }
    void StayOverMidnight() {
        const engine::DateTime almost = engine::clock.UtcNow().Date() + engine::TimeSpan::FromHours(23.99);
        if (engine::clock.UtcNow() > almost) return;
        Tell("midnight");
        // A daily bonus ends with its day.
        ForgetUnpaidVideos([](const std::string& surface) { return surface == DailyBonus; });
        engine::clock.SetUtcNow(almost);
        Live(60);
    }

    static Node* FindPressable(const std::string& button) {
        const std::vector<Node*> shown = FindAll(button);
        const auto found = std::ranges::find_if(shown, [](const Node* node) {
            const auto* pressed = node->Get<ButtonBase>();
            return IsOnTop(*node) && (!pressed || pressed->IsInteractable());
        });
        return found == shown.end() ? nullptr : *found;
    }
    // Where a run or a spin is under way, the first steps are taken already, and a later button is there.
    bool PressInTurn(const Errand& errand) {
        const std::vector<std::string>& buttons = errand.buttons;
        const std::size_t hindered = 1 + Below(buttons.size() - 1);
        for (std::size_t each = 0; each < buttons.size(); ++each) {
            if (each > 0) Pass(0.5);
            if (each == hindered && Below(4)) Hinder(errand.endPoint);
            const auto isThere = [&](std::size_t place) {
                return place < buttons.size() && FindPressable(buttons[place]);
            };
            for (int looks = 0; looks < 16 && !isThere(each) && !isThere(each + 1); ++looks) Pass(0.5);
            if (!isThere(each) && isThere(each + 1)) continue;
            if (buttons[each] == EndOfVideo) Pass(standin::PracticeAd::Seconds + 1);
            const Node* node = FindPressable(buttons[each]);
            if (!node) return false;
            Tell("press " + buttons[each]);
            engine::input.Click(*node);
        }
        return true;
    }
    void Run(Errand errand) {
        Tell(errand.name);
        if (Below(4)) MendPeers(), standin::ThrowSwitch(World(), "pardon");
        if (!FindPressable(errand.buttons.front())) TryToGoOn(errand.isAtTable, 40);
        if (errand.buttons.back() == PayNow && Below(3) == 0) {    // he will pay in cash
            client->Store().Script(standin::GooglePlay::Outcome::Pending);
            errand.buttons.pop_back();
        }
        const bool isDone = PressInTurn(errand);
        if (isDone && Below(2)) Pass(0.1 * Below(20)), Disturb();    // before the answer, or soon after
        if (isDone && Below(4) == 0) PressInTurn(BecomeSomebodyElse);
        Live(1);
        const int longestSearch = isDone && errand.buttons.back() == FindOpponents ? 15 : 0;
        for (int seconds = 0; seconds < longestSearch && !IsAt(ContextType::Game); ++seconds) Live(1);
        if (IsAt(ContextType::Game)) Play();
    }
    void Play() {
        using enum standin::Outcome;
        Tell("play");
        if (Below(4)) World().Game().DecideGame(_player, OneOf({Win, Loss, Draw}));
        const auto game = Get<ActiveGameModel>();
        dev_scenarios::ScriptedPlayer player(game);
        for (double left = OneOf({20., 60.}); left > 0 && IsAt(ContextType::Game); left -= 0.1) {
            if (Get<ActiveGameModel>() != game) return;    // the client was restarted
            if (const auto table = client->Client().Table()) player.Step(*table);
            Live(0.1);
        }
    }

    // --- what he reads
    void ComeToRest() {
        constexpr double longestPause = 35;     // between two tries of whatever is asked for again
        constexpr double longestFlight = 10;    // of coins
        MendWorld();
        GoOn(false);
        Pass(longestPause);
        for (const auto& order : std::vector(client->Store().Held())) client->Store().Approve(order.ids.productId);
        bool hasPressed = true;    // a popup that GoOn closes may give a prize, as the wheel's
        const auto onPress = ButtonBase::OnButtonClicked.Subscribe([&] { hasPressed = true; });
        while (std::exchange(hasPressed, false)) GoOn(false), Pass(longestFlight);
    }
    static int PaidVideos(const standin::Account& account, const std::string& surface) {
        if (surface == DailyBonus) return account.dailyBonus.doubledEver;
        return (surface == FortuneWheel ? account.freeSpins : account.homeVideos).usedEver;
    }
    void ExpectTruth() {
        SCOPED_TRACE(engine::Format("for {0}, after\n{1}", _player, LastActs()));
        const standin::Account account = World().AccountOf(_player);
        const auto user = Get<UserModel>();
        const Node* bar = Find("HudView");
        EXPECT_EQ(TextOf("Chips/Amount", bar), Util::NumberToString(account.chips)) << "chips in the top bar";
        EXPECT_EQ(TextOf("Diamonds/Amount", bar), Util::NumberToString(account.diamonds)) << "diamonds in the top bar";
        EXPECT_EQ(user->Chips, account.chips) << "chips";
        EXPECT_EQ(user->Diamonds, account.diamonds) << "diamonds";
        EXPECT_EQ(Get<PostPurchaseData>()->PurchaseType(), PostPurchaseData::PurchaseCurrency::None)
            << "a credit is still awaited";

        const auto& run = user->ActiveTournamentState();
        const auto& tournament = *Get<TournamentInfoModel>();
        const auto describe = [](int lives, int wins, bool isWon, bool isGold, std::int64_t prize) {
            return engine::Format("{0} hearts, {1} wins, {2} {3}, for {4}", lives, wins, isWon ? "won" : "open",
                                  isGold ? "gold" : "silver", prize);
        };
        const bool isGoldInBook = account.run && account.run->currency == standin::Currency::Diamonds;
        const std::string runInBook =
            account.run ? describe(account.run->lives, account.run->wins, account.run->isWon, isGoldInBook,
                                   isGoldInBook ? tournament.PrizeDiamonds : tournament.PrizeChips)
                        : "none";
        EXPECT_EQ(run ? describe(run->RemainingLifeCount, run->CurrentWinCount, run->IsNeedToClaim,
                                 run->Type() == TournamentType::Gold, run->Prize)
                      : "none",
                  runInBook)
            << "the tournament's run";
        const char* card = tournament.IsActive ? account.run ? "tournament_card_continue" : "tournament_card_start"
                           : account.run && account.run->isWon ? "tournament_claim"
                                                               : "tournament_inactive_card";
        EXPECT_EQ(TextOf("TournamentCard/Join/Content/Label"), Util::Localized(card)) << "the tournament's card";

        std::vector<std::int64_t> spins, spinsInBook;
        for (const auto& spin : Get<IFortuneWheelService>()->GetClaimableWheels()) spins.push_back(spin.Id);
        for (const standin::Spin& spin : account.spins) spinsInBook.push_back(spin.id);
        EXPECT_EQ(spins, spinsInBook) << "the spins to claim";

        EXPECT_EQ(OrdersOf(_player), CreditedOrdersOf(_player)) << "the orders";
        for (const auto& [surface, earned] : _videos[_player])
            EXPECT_THAT(PaidVideos(account, surface),
                        testing::AllOf(testing::Ge(earned.atLeast), testing::Le(earned.atMost)))
                << "paid videos of " << surface;
    }
    // By their prices, in millionths of a lira.
    std::multiset<std::int64_t> OrdersOf(std::int64_t player) {
        std::multiset<std::int64_t> prices;
        for (const std::string& id : _orders[player])
            for (const standin::Product& product : standin::AllProducts())
                if (product.id == id) prices.insert(product.priceMicros);
        return prices;
    }
    std::multiset<std::int64_t> CreditedOrdersOf(std::int64_t player) const {
        std::multiset<std::int64_t> prices;
        for (const standin::LedgerEntry& entry : World().Ledger("purchase"))
            if (entry.account == player && entry.currency == standin::Currency::Money) prices.insert(-entry.amount);
        return prices;
    }

private:
    std::int64_t _player = 0;    // who signed in last
    std::map<std::int64_t, std::vector<std::string>> _orders;
    std::map<std::int64_t, std::map<std::string, Earned>> _videos;    // by player and surface
    engine::Subscription _onOrder, _onEarned;
};

TEST_P(BookKeeper, ReadsWhatIsTrue) {
    standin::WorldOptions world;
    world.game.seed = static_cast<std::uint64_t>(GetParam());
    world.game.chips = OneOf({50'000, 1'000'000, 10'000'000});
    world.backend.wheels.freeSpinsPerDay = OneOf({0, 3});
    world.experimentsFile = ExperimentsFile();
    StartAtLogin(world);
    Watch();
    std::vector<const Seller*> sellers;
    for (const Seller& seller : AllSellers())
        if (Below(2)) seller.offer(World()), sellers.push_back(&seller);
    World().ChangeEverybody([this](standin::Account& account) {
        account.diamonds = 500;
        if (Below(2)) account.spins = {{.id = ++account.spinsBought, .slot = Below(15)}};
        const int wins = OneOf({0, 4, 5});
        if (Below(3))
            account.run =
                standin::TournamentRun{.currency = OneOf({standin::Currency::Chips, standin::Currency::Diamonds}),
                                       .lives = 1 + Below(3),
                                       .wins = wins,
                                       .isWon = wins == 5};
    });
    SignIn();
    if (Below(2)) PressInTurn(DoubleDailyBonus);
    const std::vector<Errand> errands = ErrandsTo(sellers);
    for (int round = 0; round < 4 && !HasFailure(); ++round) {
        for (int acts = round < 3 ? OneOf({2, 5, 10}) : 0; acts > 0; --acts)
            Below(12) ? Run(OneOf(errands)) : StayOverMidnight();
        if (round >= 2) Run(BecomeSomebodyElse);    // each of the two players finds all that is his
        ComeToRest();
        ExpectTruth();
    }
}

// With these seeds he buys, watches, spins and plays, and the program is killed, in little time.
INSTANTIATE_TEST_SUITE_P(, BookKeeper, testing::ValuesIn(Seeds({21, 25})));

}    // namespace
}    // namespace tests
