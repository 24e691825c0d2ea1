#include "social/register.h"

#include "social/achievements/AchievementItemCell.h"
#include "social/achievements/AchievementSectionView.h"
#include "social/friends/FriendRequestIncomingViews.h"
#include "social/friends/FriendsCellEntry.h"
#include "social/friends/FriendsView.h"
#include "social/friends/InvitedUserCellEntry.h"
#include "social/gifts/GiftItem.h"
#include "social/gifts/GiftPlacement.h"
#include "social/gifts/GiftPoolableItemView.h"
#include "social/gifts/GiftSectionView.h"
#include "social/leaderboards/register.h"
#include "social/loyalty/LoyaltyElementView.h"
#include "social/loyalty/views/register.h"
#include "social/profile/ProfileActionButton.h"
#include "social/profile/ReportProfileSectionView.h"
#include "social/profile/StatisticProfileSectionView.h"
#include "social/profile/UserProfileView.h"
#include "social/tournament/register.h"

namespace Tessaro {

void RegisterSocial(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<AchievementItemCell>("AchievementItemCell");
    catalogue.Add<AchievementSectionView>("AchievementSectionView");
    catalogue.Add<FriendRequestIncomingNotification>("FriendRequestIncomingNotification");
    catalogue.Add<FriendRequestIncomingPopupView>("FriendRequestIncomingPopupView");
    catalogue.Add<FriendsCellEntry>("FriendsCellEntry");
    catalogue.Add<FriendsView>("FriendsView");
    catalogue.Add<GiftItem>("GiftItem");
    catalogue.Add<GiftPlacement>("GiftPlacement");
    catalogue.Add<GiftPoolableItemView>("GiftPoolableItemView");
    catalogue.Add<GiftSectionView>("GiftSectionView");
    catalogue.Add<InvitedUserCellEntry>("InvitedUserCellEntry");
    catalogue.Add<ProfileActionButton>("ProfileActionButton");
    catalogue.Add<ReportProfileSectionView>("ReportProfileSectionView");
    catalogue.Add<StatisticProfileSectionView>("StatisticProfileSectionView");
    catalogue.Add<UserProfileView>("UserProfileView");
    catalogue.Add<LoyaltyElementView>("LoyaltyElementView");
    RegisterLeaderboards(catalogue);
    RegisterLoyaltyViews(catalogue);
    RegisterTournament(catalogue);
}

}    // namespace Tessaro
