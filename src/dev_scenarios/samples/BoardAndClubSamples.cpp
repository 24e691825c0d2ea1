#include "dev_scenarios/samples/Samples.h"
#include "engine/base/clock.h"
#include "social/leaderboards/LeaderboardView.h"
#include "social/leaderboards/Top100LeaderboardWinnersView.h"
#include "social/leaderboards/Top100View.h"
#include "social/loyalty/views/LoyaltyEndMonthView.h"
#include "social/loyalty/views/LoyaltyInfoView.h"
#include "social/loyalty/views/LoyaltyLevelUpView.h"
#include "social/loyalty/views/LoyaltyMainView.h"
#include "social/loyalty/views/LoyaltyWelcomeView.h"

namespace Tessaro {

namespace {

// Ordered to fit the default pictures that the players' ids choose.
constexpr const char* NamesOnBoards[] = {"Tekir",        "Çiğdem Tan", "Mehmet Yıldız", "Gülşah Özdemiroğlu Karahanlı",
                                         "Rıfat Kaptan", "Şükran Abla"};
constexpr std::int64_t SampleMemberId = -1004;

WeeklyBoards::Board SampleBoard(std::int64_t bestScore, int ownRank) {
    WeeklyBoards::Board board;
    for (int rank = 1; rank <= 100; ++rank)
        board.push_back({rank == ownRank ? SampleMemberId : -rank - ownRank,
                         rank == ownRank ? "Oğuz" : NamesOnBoards[(rank + ownRank) % std::size(NamesOnBoards)],
                         bestScore * 10 / (rank + 9), rank, ""});
    return board;
}

void FillSampleWeek(WeeklyBoards& week) {
    constexpr std::int64_t timeLeft = (3 * 24 + 14) * 3'600'000 + 600'000;
    week.UpdateValues(SampleBoard(38, 42), SampleBoard(412'500'000, 0), SampleBoard(64, 3),
                      engine::clock.UnixMilliseconds() + timeLeft);
}

void AddBoardSamples(engine::ViewSamples& samples) {
    samples.Add("Top100View", [](engine::Node& node) {
        Top100Model week;
        FillSampleWeek(week);
        node.Get<Top100View>()->OpenCurrentWeekTab(week, std::to_string(SampleMemberId));
    });
    samples.Add("Top100WinnersView", [](engine::Node& node) {
        PreviousTop100Model week;
        FillSampleWeek(week);
        week.Safe.clear();
        node.Get<Top100LeaderboardWinnersView>()->Fill(week, std::to_string(SampleMemberId));
    });
    samples.Add("Leaderboard", [](engine::Node& node) {
        std::vector<LeaderboardPlayer> players;
        for (int rank = 1; rank <= 25; ++rank) {
            const LoyaltyType tier = rank == 1 ? LoyaltyType::Elite : rank == 2 ? LoyaltyType::Vip : LoyaltyType::Plus;
            players.push_back({NamesOnBoards[rank % std::size(NamesOnBoards)], rank, -rank, 2'310'000'000 / rank / rank,
                               120 - 4 * rank, /*Visibility=*/true, static_cast<int>(tier), ""});
        }
        auto& view = *node.Get<LeaderboardView>();
        view.SetContext(true);
        view.FillView(players);
    });
}

LoyaltyMember SampleMember(LoyaltyType tier) { return {SampleMemberId, "", "Oğuz", 23, 995'000, tier}; }

LoyaltyPrizes SampleLadder() {
    return {{65, 50'000},      {350, 250'000},     {1100, 1'000'000},
            {2500, 5'000'000}, {6000, 25'000'000}, {16000, 100'000'000}};
}

void AddClubSamples(engine::ViewSamples& samples) {
    using enum LoyaltyType;
    samples.Add("LoyaltyWelcomeView", [](engine::Node& node) {
        auto& view = *node.Get<LoyaltyWelcomeView>();
        view.SetUserData(SampleMember(Plus));
        view.SetLoyaltyData({.EliteThreshold = 1000, .VipThreshold = 4000, .UserPoints = 240});
    });
    samples.Add("LoyaltyMainView", [](engine::Node& node) {
        auto& view = *node.Get<LoyaltyMainView>();
        view.FillUserPointsSection(SampleLadder(), 2800, 3198);
        view.FillBuyChipsSection(2802, 25'000'000);
        view.FillPrizeSectionItems(SampleLadder(), 5'000'000);
        view.FillCardSection(SampleMember(Elite), 4000, 754);
    });
    samples.Add("LoyaltyInfoView", [](engine::Node& node) {
        std::vector<LoyaltyPackage> packages;
        for (const auto& [points, chips] : SampleLadder())
            packages.push_back({chips, {points / 4, points * 3 / 10, points * 3 / 8}});
        auto& view = *node.Get<LoyaltyInfoView>();
        view.SetUserData(SampleMember(Elite));
        view.SetCardsData({.EliteThreshold = 1000, .VipThreshold = 4000, .UserPoints = 1754});
        view.SetChipBonusesData(packages, Elite);
        view.SetlPrizeSectionItems(SampleLadder());
    });
    samples.Add("LoyaltyEndMonthView", [](engine::Node& node) {
        auto& view = *node.Get<LoyaltyEndMonthView>();
        view.FillUserData(SampleMember(Elite));
        view.FillWinSection(Elite, {{3198, 5'000'000}, "01.11.2026", "30.11.2026"});
    });
    samples.Add("LoyaltyLevelUpView",
                [](engine::Node& node) { node.Get<LoyaltyLevelUpView>()->FillView(SampleMember(Vip)); });
}

}    // namespace

void AddBoardAndClubSamples(engine::ViewSamples& samples) {
    AddBoardSamples(samples);
    AddClubSamples(samples);
}

}    // namespace Tessaro
