#include "lobby/home/HomeBadges.h"

#include "engine/base/clock.h"
#include "lobby/home/HomeScreen.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "shell/utils/IsRecent.h"
#include "social/models/IFriendsManager.h"
#include "store/models/InvitedUsersList.h"
#include "web_api/events/social/InvitationUnclaimedRewardsEvent.h"
#include "web_api/models/TosPpModel.h"

namespace Tessaro {

HomeBadges::HomeBadges(HomeScreen& screen)
    : _screen(screen)
    , _friends(screen.Locator->Require<IFriendsManager>())
    , _invitees(screen.Locator->Require<InvitedUsersList>())
    , _terms(screen.Locator->Require<TosPpModel>())
    , _prefs(screen.Locator->Require<IPrefs>()) {
    screen.Listen(_friends->OnFriendListUpdated, [this](const IFriendsManager::Friends&) { ShowFriendsOnline(); });
    screen.Listen(_invitees->OnInvitedUsersUpdated, [this] { ShowInvitees(); });
}

void HomeBadges::ShowFriendsOnline() const {
    if (_screen.View) _screen.View->UpdateFriendBadge(_friends->OnlineCount());
}

void HomeBadges::ShowNewTerms() const {
    if (_screen.View) _screen.View->UpdateTosPpBadge(_terms->PpUpdated || _terms->TosUpdated);
}

void HomeBadges::RemindOfLeaderboard() const {
    constexpr double hoursBetween = 12;
    const auto seen = _prefs->GetData<engine::DateTime>(Constants::PrefKeyLeaderboardBadgeSeen);
    if (!_screen.View || IsRecent(seen, engine::TimeSpan::FromHours(hoursBetween))) return;
    _prefs->SetData(Constants::PrefKeyLeaderboardBadgeSeen, engine::clock.LocalNow());
    _screen.View->UpdateLeaderboardButtonBadge(1);
}

void HomeBadges::UpdateInvitees() const {
    constexpr double freshMinutes = 5;
    if (IsRecent(_invitees->LastUpdated, engine::TimeSpan::FromMinutes(freshMinutes))) return ShowInvitees();
    std::make_shared<InvitationUnclaimedRewardsEvent>(*_screen.Locator)->Execute();
}

void HomeBadges::ShowInvitees() const {
    if (_screen.View) _screen.View->UpdateInvitedUsersBadge(static_cast<int>(_invitees->InviteeUserModels().size()));
}

}    // namespace Tessaro
