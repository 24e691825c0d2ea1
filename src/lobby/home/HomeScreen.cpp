#include "lobby/home/HomeScreen.h"

#include "analytics/game/ITrackService.h"
#include "server_link/models/UserModel.h"
#include "social/SocialScreens.h"

namespace Tessaro {

HomeScreen::HomeScreen(IServiceLocator& locator, IContext* context)
    : Locator(locator.shared_from_this())
    , Context(context)
    , User(locator.Require<UserModel>())
    , _trackService(locator.Require<ITrackService>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>()) {}

void HomeScreen::Track(AnalyticsEvent event) const {
    event.Genus = User->Genus();
    _trackService->Track(event);
}

void HomeScreen::TrackClick(const char* button) const {
    Track({.Counter = "click", .Kingdom = "lobby", .Phylum = button});
}

void HomeScreen::ShowPopup(const BasicPopupModel::Builder& popup) const {
    _basicPopupManager->CreateBasicPopup(popup.Build());
}

void HomeScreen::CloseSideScreens() const {
    Context->Close<ILeaderboardController>();
    Context->Close<IFriendsController>();
}

}    // namespace Tessaro
