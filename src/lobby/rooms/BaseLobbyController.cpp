#include "lobby/rooms/BaseLobbyController.h"

#include "analytics/game/ILocalTrackingService.h"
#include "analytics/game/ITrackService.h"
#include "lobby/LobbyScreens.h"
#include "lobby/models/FeedbackModel.h"
#include "server_link/models/UserModel.h"
#include "social/SocialScreens.h"

namespace Tessaro {

BaseLobbyController::BaseLobbyController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _trackService(locator.Require<ITrackService>())
    , _userModel(locator.Require<UserModel>())
    , _feedbackModel(locator.Require<FeedbackModel>()) {}

void BaseLobbyController::OnFriendButtonPressed() {
    Context->Close<ILeaderboardController>();
    if (Context->OpenOrClose<IFriendsController>()) TrackClick("friend_list");
}

void BaseLobbyController::OnLeaderboardButtonPressed() {
    Context->Close<IFriendsController>();
    if (Context->OpenOrClose<ILeaderboardController>()) TrackClick("top_25");
}

void BaseLobbyController::OnSettingsButtonPressed() {
    if (Context->IsOpen<ISettingsController>()) return;
    TrackClick("settings");
    Context->Open<ISettingsController>();
}

void BaseLobbyController::OnFeedbackButtonPressed() {
    if (Context->IsOpen<IFeedbackController>()) return;
    _feedbackModel->Origin = "menu";
    CloseFriendsAndLeaderboard();
    Context->Open<IFeedbackController>();
}

void BaseLobbyController::OnLoyaltyButtonPressed() {
    if (!Context->IsOpen<ILoyaltyMainController>()) Context->Open<ILoyaltyMainController>();
}

void BaseLobbyController::Hide() {
    BaseController::Hide();
    CloseFriendsAndLeaderboard();
}

void BaseLobbyController::CloseFriendsAndLeaderboard() {
    Context->Close<IFriendsController>();
    Context->Close<ILeaderboardController>();
}

void BaseLobbyController::TrackClick(const std::string& phylum) const {
    const auto* page = dynamic_cast<const ITrackable*>(this);
    _trackService->Track({.Counter = "click",
                          .Kingdom = page ? page->TrackingName() : "unknown",
                          .Phylum = phylum,
                          .Genus = _userModel->Genus()});
}

}    // namespace Tessaro
