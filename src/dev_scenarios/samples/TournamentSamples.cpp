/*
 * Registers samples of the tournament views in three groups: lobby, results and table.
 * AddTournamentSamples is the one entry point and calls the three helpers in turn, which are
 * private to this translation unit. Each callback looks up its view on the node, gives it the
 * tournament's data first and the user's progress after that, and starts an animation last if it
 * has one. The constants at the top are shared, so that the samples describe the same tournament.
 */
#include "dev_scenarios/samples/Samples.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/views/TournamentLobbyMainView.h"
#include "table/tournament/ITournamentGame.h"

namespace Tessaro {
namespace {

// A change here reaches the lobby, rules, match, result and table samples alike.
constexpr int SampleLives = 3, SampleWins = 5;
constexpr std::int64_t SampleChipPrize = 2'500'000, SampleDiamondPrize = 1'500;

void AddTournamentLobbySamples(engine::ViewSamples& samples) {
    samples.Add("TournamentLobbyView", [](engine::Node& node) {
        auto& view = *node.Get<ITournamentLobbyView>();
        // Silver is shown with the chip prize and gold with the diamond prize, and the entry fee
        // goes in as formatted text.
        view.FillSilverSelectionView(SampleChipPrize, Util::ChipFormat(50'000), SampleLives, SampleWins);
        view.FillGoldSelectionView(SampleDiamondPrize, Util::ChipFormat(30), SampleLives, SampleWins);
        view.SetOpen(true);
        view.SetEntriesOpen(true, true);
        view.SetTimer("5:42:18");
        view.UpdateBadge(true);
        view.ShowSelectionView();
    });
    samples.Add("TournamentRun", [](engine::Node& node) {
        auto& view = *node.Get<TournamentLobbyMainView>();
        view.SetTournamentData(SampleDiamondPrize, SampleChipPrize, SampleLives, SampleWins);
        view.FillUserData(2, 2, /*isGold=*/true);
    });
    samples.Add("TournamentInfoView", [](engine::Node& node) {
        auto& view = *node.Get<ITournamentInfoView>();
        // The listener is a default value, so the sample reacts to nothing the view reports.
        view.SetListener({});
        // Rules count from 1 and the last one is included, as the number becomes part of the key:
        // the first is "tournament_rule_1". Each text gets the same three arguments, here 5, 2 and
        // 3, whether or not it uses them all.
        for (int rule = 1; rule <= Constants::Tournament::MaxInfoRules; ++rule)
            view.SetInfoText(rule, Util::Localized("tournament_rule_" + std::to_string(rule), SampleWins,
                                                   SampleLives - 1, SampleLives));
    });
    samples.Add("TournamentMatchMakeView", [](engine::Node& node) {
        auto& view = *node.Get<ITournamentMatchMakeView>();
        view.SetTournamentInfo(SampleWins);
        view.SetUserInfo(2, /*isGoldTournament=*/false, "Oğuz Demir",
                         {"", "", "23", /*HasGoldCrown=*/false, /*HasSilverCrown=*/true});
    });
}

void AddTournamentResultSamples(engine::ViewSamples& samples) {
    samples.Add("TournamentWinView", [](engine::Node& node) {
        auto& view = *node.Get<ITournamentWinView>();
        view.SetTournamentInfo(SampleWins);
        view.SetUserInfo(3, /*isGoldTournament=*/false);
        view.PlayAnimations(3);
    });
    samples.Add("TournamentLoseView", [](engine::Node& node) {
        auto& view = *node.Get<ITournamentLoseView>();
        view.SetTournamentInfo(SampleWins, SampleLives);
        view.SetUserInfo(2, 2, /*isGoldTournament=*/true);
        // An empty lambda rather than an empty value gives the view something it can call.
        view.PlayAnimations([] {});
    });
    samples.Add("TournamentOfferView", [](engine::Node& node) {
        auto& view = *node.Get<ITournamentOfferView>();
        view.SetSingleOffer({PaymentType::Diamond, 1, 10});
        view.SetMultipleOffer({PaymentType::Diamond, 2, 20});
        view.SetTimer(Constants::Tournament::OfferTimer);
        // Comes after SetTimer, so that 42 is the last value the view gets and not the full offer
        // time.
        view.UpdateTimer(42);
    });
    samples.Add("TournamentFinalPrizeView", [](engine::Node& node) {
        auto& view = *node.Get<ITournamentFinalPrizeView>();
        // This view takes the prize as text, so the number is converted first.
        view.Fill(Util::NumberToString(SampleDiamondPrize), /*isGoldTournament=*/true);
        view.StartAnimations();
    });
}

void AddTournamentTableSamples(engine::ViewSamples& samples) {
    samples.Add("TournamentGameView", [](engine::Node& node) {
        node.Get<ITournamentGameUiView>()->SetGameData(/*isGoldTournament=*/true, SampleWins, 2);
    });
    samples.Add("TournamentEndGameView", [](engine::Node& node) {
        node.Get<ITournamentEndGameView>()->SetWinner(
            /*isPlayerWinner=*/false,
            {"Abdurrahman Karaosmanoğlu", "2400000", "", "141", /*HasGoldCrown=*/true, /*HasSilverCrown=*/true});
    });
    // Registered by name alone, without a callback to fill it.
    samples.AddInWorld("RackBody");
}

}    // namespace

// Samples are added in the order of these calls.
void AddTournamentSamples(engine::ViewSamples& samples) {
    AddTournamentLobbySamples(samples);
    AddTournamentResultSamples(samples);
    AddTournamentTableSamples(samples);
}

}    // namespace Tessaro
