#include "dev_scenarios/ScriptedPlayer.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "server_link/models/UserModel.h"
#include "shell/ui/ButtonBase.h"
#include "shell/utils/Util.h"
#include "social/models/TournamentInfoModel.h"
#include "standin/ads/practice_ad.h"
#include "standin/switches.h"
#include "store/wheel/IFortuneWheelService.h"
#include "table/model/ActiveGameModel.h"
#include "tests/app/restless_fixture.h"
#include "tests/support/client/sellers.h"
#include "tests/support/seeds.h"

namespace tests {
namespace {

using namespace Tessaro;

constexpr char EndOfVideo[] = "PracticeAd/SafeArea/Close", FindOpponents[] = "Stage/Play";

// Buttons that lead from home to something that gives or costs.
struct Errand {
    std::string name;
    std::vector<std::string> buttons;
    bool isAtTable = false;
};

// What comes between a payment and its goods.
constexpr const char* Hindrances[] = {"close",
                                      "silence",
                                      "refuse-lines",
                                      "second-client",
                                      "fail * 503",
                                      "fail * hanging",
                                      "fail * slow",
                                      "fail * lost-answer",
                                      "fail npe/* lost-answer",
                                      "fail wheel* lost-answer",
                                      "fail wheel* 503",
                                      "fail admob_ads.php lost-answer",
                                      "fail dailybonus lost-answer"};

// A guest signs in with Facebook, whoever did that signs out, and then in as a guest.
const Errand BecomeSomebodyElse{"be somebody else", {"RightButtons/Settings", "Buttons/Facebook"}};

std::vector<Errand> AllErrands() {
    std::vector<Errand> errands{
        {"watch a video", {"MainView/SafeArea/Video", EndOfVideo}},
        {"double the daily bonus", {"WithAdFooter/Watch", EndOfVideo}},
        {"spin for a video", {"FortuneWheelButton/SafeArea/Free", "FreeWheel/Middle", EndOfVideo}},
        {"spin for diamonds", {"FortuneWheelButton/SafeArea/Super", "SuperWheel/Middle"}},
        {"begin a silver run", {"TournamentCard/Join", "Silver/Join", FindOpponents}},
        {"begin a golden run", {"TournamentCard/Join", "Gold/Join", FindOpponents}},
        {"go on with the run", {"TournamentCard/Join", FindOpponents}},
        {"buy a heart", {"TournamentCard/Join", "TournamentOfferView/Single/Buy"}},
        {"take the prize", {"TournamentCard/Join", "Popup/Claim"}},
        BecomeSomebodyElse,
    };
    for (const Seller& seller : AllSellers()) {
        Errand& errand = errands.emplace_back("buy " + seller.productId, seller.way, seller.isAtTable);
        errand.buttons.insert(errand.buttons.end(), {seller.buyButton, "Sheet/Buy"});
    }
    return errands;
}

// Buys, watches, claims, spins and plays, while everything fails around him. Whenever all is at rest on the home
// screen, what he reads there has to be what the stand-in's book says.
class BookKeeper : public RestlessFixture {
protected:
    // Of videos that were watched to their end. One whose claim had no answer when the program ended may pay nothing.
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
            if (surface == "DailyBonus") return;    // which is doubled, and in the balance
            Earned& earned = _videos[_player][surface == "FortuneWheel"];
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
    void Hinder() {
        const std::string line = OneOf(Hindrances);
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
            default: return Hinder();
        }
    }
    void StartAgain() {
        const bool isKilled = Below(2);
        Tell(isKilled ? "killed" : "restart");
        for (auto& [player, videos] : _videos)
            for (auto& [isForSpin, earned] : videos)
                earned.atLeast = std::min(earned.atLeast, PaidVideos(World().AccountOf(player), isForSpin));
        if (isKilled) Kill();
        else Restart();
    }
    void StayOverMidnight() {
        const engine::DateTime almost = engine::clock.UtcNow().Date() + engine::TimeSpan::FromHours(23.99);
        if (engine::clock.UtcNow() > almost) return;
        Tell("midnight");
        engine::clock.SetUtcNow(almost);
        Live(60);
    }

    static Node* FindOnTop(const std::string& button) {
        const std::vector<Node*> shown = FindAll(button);
        const auto found = std::ranges::find_if(shown, [](const Node* node) { return IsOnTop(*node); });
        return found == shown.end() ? nullptr : *found;
    }
    bool PressOnceThere(const std::string& button) {
        for (int looks = 0; looks < 8 && !FindOnTop(button); ++looks) Live(0.5);
        if (button == EndOfVideo) Live(standin::PracticeAd::Seconds + 1);
        const Node* node = FindOnTop(button);
        if (!node) return false;
        Tell("press " + button);
        engine::input.Click(*node);
        if (Below(2)) Pass(0.1 * Below(20)), Disturb();    // before the answer, or soon after
        Live(1);
        return true;
    }
    void Run(const Errand& errand) {
        Tell(errand.name);
        if (!FindOnTop(errand.buttons.front())) TryToGoOn(errand.isAtTable, 20);
        bool isDone = true;
        for (const std::string& button : errand.buttons) isDone = isDone && PressOnceThere(button);
        const int longestSearch = isDone && errand.buttons.back() == FindOpponents ? 15 : 0;
        for (int seconds = 0; seconds < longestSearch && !IsAt(ContextType::Game); ++seconds) Live(1);
        if (IsAt(ContextType::Game)) Play();
    }
    void Play() {
        using enum standin::Outcome;
        Tell("play");
        if (Below(4)) World().Game().DecideGame(_player, OneOf({Win, Win, Loss, Draw}));
        const auto game = Get<ActiveGameModel>();
        dev_scenarios::ScriptedPlayer player(game);
        for (double left = OneOf({5., 20., 60.}); left > 0 && IsAt(ContextType::Game); left -= 0.1) {
            if (Get<ActiveGameModel>() != game) return;    // started again
            if (const auto table = client->Client().Table()) player.Step(*table);
            Live(0.1);
        }
    }

    // --- what he reads
    void ComeToRest() {
        constexpr double longestPause = 35;     // between two tries of whatever is asked for again
        constexpr double longestFlight = 10;    // of coins
        MendWorld();
        for (const auto& order : std::vector(client->Store().Held())) client->Store().Approve(order.ids.productId);
        GoOn(false);
        Pass(longestPause);
        bool hasPressed = true;    // something away, as the wheel, which gives a prize
        const auto onPress = ButtonBase::OnButtonClicked.Subscribe([&] { hasPressed = true; });
        while (std::exchange(hasPressed, false)) GoOn(false), Pass(longestFlight);
    }
    static int PaidVideos(const standin::Account& account, bool areForSpins) {
        return (areForSpins ? account.freeSpins : account.homeVideos).usedEver;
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

        const auto& run = user->ActiveTournamentState();
        const auto describe = [](int lives, int wins, bool isWon, bool isGold) {
            return engine::Format("{0} hearts, {1} wins, {2} {3}", lives, wins, isWon ? "won" : "open",
                                  isGold ? "gold" : "silver");
        };
        const std::string runInBook = account.run ? describe(account.run->lives, account.run->wins, account.run->isWon,
                                                             account.run->currency == standin::Currency::Diamonds)
                                                  : "none";
        EXPECT_EQ(run ? describe(run->RemainingLifeCount, run->CurrentWinCount, run->IsNeedToClaim,
                                 run->Type() == TournamentType::Gold)
                      : "none",
                  runInBook)
            << "the tournament's run";
        const char* card = Get<TournamentInfoModel>()->IsActive
                               ? account.run ? "tournament_card_continue" : "tournament_card_start"
                           : account.run && account.run->isWon ? "tournament_claim"
                                                               : "tournament_inactive_card";
        EXPECT_EQ(TextOf("TournamentCard/Join/Content/Label"), Util::Localized(card)) << "the tournament's card";

        std::vector<std::int64_t> spins, spinsInBook;
        for (const auto& spin : Get<IFortuneWheelService>()->GetClaimableWheels()) spins.push_back(spin.Id);
        for (const standin::Spin& spin : account.spins) spinsInBook.push_back(spin.id);
        EXPECT_EQ(spins, spinsInBook) << "the spins to claim";

        EXPECT_EQ(OrdersOf(_player), CreditedOrdersOf(_player)) << "the orders";
        for (const auto& [areForSpins, earned] : _videos[_player])
            EXPECT_THAT(PaidVideos(account, areForSpins),
                        testing::AllOf(testing::Ge(earned.atLeast), testing::Le(earned.atMost)))
                << "paid videos for " << (areForSpins ? "spins" : "chips");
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
    std::map<std::int64_t, std::map<bool, Earned>> _videos;    // for spins, or else for chips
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
    for (const Seller& seller : AllSellers())
        if (Below(2)) seller.offer(World());
    if (Below(2))
        World().ChangeEverybody([this](standin::Account& account) {
            account.run =
                standin::TournamentRun{.currency = OneOf({standin::Currency::Chips, standin::Currency::Diamonds}),
                                       .lives = 1 + Below(3),
                                       .wins = Below(5)};
        });
    SignIn();
    const std::vector<Errand> errands = AllErrands();
    for (int round = 0; round < 3 && !HasFailure(); ++round) {
        for (int acts = OneOf({2, 5, 10}); acts > 0; --acts) Below(12) ? Run(OneOf(errands)) : StayOverMidnight();
        if (round == 2) Run(BecomeSomebodyElse);    // he too finds all that is his
        ComeToRest();
        ExpectTruth();
    }
}

// These buy, watch, spin and play, and are killed, in little time.
INSTANTIATE_TEST_SUITE_P(, BookKeeper, testing::ValuesIn(Seeds({221, 234})));

}    // namespace
}    // namespace tests
