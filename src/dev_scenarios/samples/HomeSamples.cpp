#include "dev_scenarios/samples/Samples.h"
#include "lobby/home/views/MainView.h"
#include "lobby/hud/HudView.h"
#include "shell/utils/Util.h"

namespace Tessaro {
namespace {

struct HomeSample {
    ThemeType Theme = ThemeType::Default;
    CrossPromoType SisterGame = CrossPromoType::Pallaro;
    LoyaltyType Loyalty = LoyaltyType::Elite;
    LogoType Logo = LogoType::KovelaLogo;
    bool IsTournamentOn = true;
    RewardedButtonState Video{.Remaining = 3, .Reward = 2500};
    HudStats Stats{"Oğuz Demir", 23, 995'000, 128, 62, ""};
};

MenuItems SampleCards(const HomeSample& sample) {
    const auto rooms = std::make_shared<MenuItem>(MenuItemType::ClassicRooms);
    rooms->MiddleContent = Util::Localized("players_count_card", Util::NumberToString(12'480));
    const auto tournament = std::make_shared<TournamentMenuItem>();
    tournament->IsActive.SetValue(sample.IsTournamentOn);
    tournament->GoldTournamentPrize = 1500;
    tournament->MiddleContent = sample.IsTournamentOn ? Util::Localized("tournament_remaining_time", "05:42:18")
                                                      : Util::Localized("tournament_remaining_time_coming_soon");
    MenuItems items{rooms, tournament};
    if (sample.SisterGame != CrossPromoType::None)
        items.push_back(std::make_shared<CrossPromoMenuItem>(sample.SisterGame));
    return items;
}

void FillHomeSample(engine::Node& node, const HomeSample& sample) {
    if (auto* home = node.GetInChildren<MainView>()) {
        home->SetMenuItems(SampleCards(sample));
        home->UpdateFriendBadge(3);
        home->UpdateInvitedUsersBadge(sample.Video.Cooldown > 0);
        home->UpdateLeaderboardButtonBadge(1);
        home->UpdateTosPpBadge(true);
        home->SetLoyaltyType(sample.Loyalty);
        home->SetCampaignRemainingTime(8076);
        home->SetRewardedButtonState(sample.Video);
        home->ApplyTheme(sample.Theme);
    }
    if (auto* hud = node.GetInChildren<HudView>()) {
        hud->SetStats(sample.Stats);
        hud->SetLoyaltyType(sample.Loyalty);
        hud->SetEventLogo(sample.Logo);
        hud->ApplyTheme(sample.Theme);
    }
}

}    // namespace

void AddHomeSamples(engine::ViewSamples& samples) {
    const auto add = [&](const char* view, const HomeSample& sample) {
        samples.Add(view, [sample](engine::Node& node) { FillHomeSample(node, sample); });
    };
    for (const char* view : {"MainView", "HudView", "HomeSheet"}) add(view, {});
    add("HomeSheetWinter", {.Theme = ThemeType::WinterTheme, .SisterGame = CrossPromoType::Quorin});
    add("HomeSheetRepublicDay", {.Theme = ThemeType::RepublicDay,
                                 .SisterGame = CrossPromoType::Sellamar,
                                 .Loyalty = LoyaltyType::Plus,
                                 .Logo = LogoType::DoderedIdavezuz,
                                 .IsTournamentOn = false});
    add("HomeSheetRamazan",    // with the longest of everything
        {.Theme = ThemeType::Ramazan,
         .SisterGame = CrossPromoType::None,
         .Loyalty = LoyaltyType::Vip,
         .Video = {.Remaining = 1, .Cooldown = 7200, .Reward = 950'000},
         .Stats = {"Abdurrahman Muhammed Karaosmanoğulları", 999, 987'654'321'000, 9'876'543, 100, ""}});
}

}    // namespace Tessaro
