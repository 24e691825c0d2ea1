#include "dev_scenarios/samples/FriendsSamples.h"

#include "dev_scenarios/samples/Samples.h"
#include "engine/assets/assets.h"
#include "engine/base/clock.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "social/achievements/AchievementSectionView.h"
#include "social/friends/FriendRequestIncomingViews.h"
#include "social/friends/FriendsView.h"
#include "social/gifts/GiftSectionView.h"
#include "social/profile/ReportProfileSectionView.h"
#include "social/profile/StatisticProfileSectionView.h"
#include "social/profile/UserProfileView.h"

namespace Tessaro {

std::vector<FriendInfoModel> SampleFriends(int count) {
    using enum FriendStatus;
    constexpr std::int64_t hour = 3'600'000;
    const struct {
        std::int64_t id;    // chooses the default picture
        const char* name;
        std::int64_t chips;
        int level;
        FriendStatus status;
        LoyaltyType tier;
        int hoursAway = 0;
    } people[] = {{4, "Şükran Aksoy", 11'700'000, 58, JoinGame, LoyaltyType::Vip},
                  {3, "Mehmet Yılmaz", 417'892, 31, JoinGame, LoyaltyType::Plus},
                  {5, "Rıfat Kaptan", 2'400'000, 41, Tournament, LoyaltyType::Elite},
                  {9, "Abdurrahmanoğullarından Muhammed Mustafa", 999'990'000'000, 120, Online, LoyaltyType::Plus},
                  {2, "Zeynep Arslan", 251'873, 22, Offline, LoyaltyType::Plus, 3},
                  {7, "Tekir", 900, 3, Offline, LoyaltyType::Plus, 50}};
    std::vector<FriendInfoModel> friends;
    for (int i = 0; i < count; ++i) {
        const auto& person = people[i % std::size(people)];
        FriendModel model;
        model.UserId = person.id + 12 * (i / static_cast<int>(std::size(people)));
        model.Name = person.name;
        model.Chips = person.chips;
        model.FType = i % 4 == 0;
        model.FriendStatus = person.status;
        model.LastSeenInMilliseconds = engine::clock.UnixMilliseconds() - person.hoursAway * hour;
        model.Level = person.level;
        model.LoyaltyType = person.tier;
        model.IsLoyaltyVisible = true;
        friends.emplace_back(model);
    }
    return friends;
}

template <class T> static std::shared_ptr<const T> ReadSampleAsset(const std::string& address) {
    std::shared_ptr<const T> asset;
    engine::ReadAsset(address, asset);
    return asset;
}

static void FillSampleStatistics(engine::Node& node) {
    UserProfile profile;
    profile.GameCount = 12'486;
    profile.BrokenPotCount = 214;
    profile.BiggestWin = 4'500'000;
    profile.BiggestPotWin = 18'250'000;
    node.GetInChildren<StatisticProfileSectionView>()->Fill(profile);
}

static void FillSampleAchievements(engine::Node& node) {
    using namespace Constants::Profile;
    auto& section = *node.GetInChildren<AchievementSectionView>();
    section.SetAchievements(
        {.Atlas = ReadSampleAsset<engine::SpriteAtlas>(AchievementAtlasIpad),
         .Catalogue = engine::ReadJson<std::vector<Achievement>>(*ReadSampleAsset<std::string>(AchievementsInfoTr)),
         .Waiting = {{103, 2}, {104, 1}},
         .Completed = {{101, {}}, {102, {}}, {107, {}}},
         .IsMyUser = true});
    section.SetTabInfo(AchievementType::Bronze, 3, 8);
    section.SetTabInfo(AchievementType::Silver, 0, 8);
    section.SetTabInfo(AchievementType::Gold, 0, 8);
}

static void FillSampleGifts(engine::Node& node) {
    using namespace Constants::Profile;
    node.GetInChildren<GiftSectionView>()->CreateCells(
        engine::ReadJson<std::vector<Gift>>(*ReadSampleAsset<std::string>(GiftsInfoTr)),
        {ReadSampleAsset<engine::SpriteAtlas>(GiftAtlasInGame).get()}, {.Bet = 1000, .MyChips = 200'000});
}

static void FillSampleReport(engine::Node& node) {
    ReportCategories categories;
    categories.SetType(/*isFull=*/true);
    node.GetInChildren<ReportProfileSectionView>()->SetCategories(categories);
}

static void FillSampleProfile(engine::Node& node, int tab) {
    for (const auto fill : {FillSampleStatistics, FillSampleAchievements, FillSampleGifts, FillSampleReport})
        fill(node);

    auto& view = *node.Get<UserProfileView>();
    view.Show();
    view.Fill({.Uid = 4,
               .UserName = "Şükran A.",
               .Level = "58",
               .Chips = Util::NumberToString(11'700'000),
               .JoinDate = "02-09-2021",
               .PpUrl = "",
               .IsFbUser = true,
               .AmIFacebookUser = true,
               .AmIInTable = true});
    node.GetInChildren<TabView>()->SelectTabWithIndex(tab);
}

static void FillSampleRequest(engine::Node& node) {
    auto& view = *node.Get<FriendRequestIncomingView>();
    FriendModel sender;
    sender.UserId = 2;
    sender.Name = "Zeynep A.";
    sender.Chips = 251'873;
    view.FillView(sender);
    view.Show();
    engine::CompleteTweens(node);
}

void AddFriendsSamples(engine::ViewSamples& samples) {
    samples.Add("FriendsView", [](engine::Node& node) {
        node.Get<FriendsView>()->ShowFacebookUserContent();
        node.Get<FriendsView>()->RetrieveDataAndUpdate(SampleFriends(12));
    });
    samples.Add("FriendsAsGuest", [](engine::Node& node) { node.Get<FriendsView>()->ShowGuestContent(); });
    samples.Add("FriendsWithoutFacebook", [](engine::Node& node) {
        node.Get<FriendsView>()->ShowNoFacebookContent();
        node.Get<FriendsView>()->PromiseChipsForInvitations(false);
    });
    samples.Add("FriendsInvited", [](engine::Node& node) {
        node.Get<FriendsView>()->ShowInvitedUsersContent(
            {{"1", "Çiğdem Tekin", 17, 0, ""}, {"2", "Zeynep Arslan", 22, 0, ""}});
    });
    samples.Add("FriendInComingPopup", FillSampleRequest);
    samples.Add("FriendInComingNotification", FillSampleRequest);
    for (int tab = 0; const char* view : {"ProfileView", "ProfileOnAchievements", "ProfileOnGifts", "ProfileOnReport"})
        samples.Add(view, [tab = tab++](engine::Node& node) { FillSampleProfile(node, tab); });
    samples.Add("StatisticProfileSectionView", FillSampleStatistics);
    samples.Add("AchievementSectionView", FillSampleAchievements);
    samples.Add("GiftSectionView", FillSampleGifts);
    samples.Add("ReportProfileSectionView", FillSampleReport);
    samples.AddInWorld("GiftPoolableItem");
}

}    // namespace Tessaro
