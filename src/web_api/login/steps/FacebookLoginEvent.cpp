#include "web_api/login/steps/FacebookLoginEvent.h"

#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

static constexpr int SdkReadyPercentage = 5, FacebookLoggedInPercentage = 15, ProfileFetchedPercentage = 25;

void FacebookLoginEvent::Execute() {
    Logger::Info("Initializing Facebook SDK");
    _facebookService->Init(WhileHere([this] { LogIn(); }));
}

void FacebookLoginEvent::LogIn() {
    Logger::Info("Initialized Facebook SDK. Login started ...");
    UpdateProgress(SdkReadyPercentage);
    _facebookService->Login(WhileHere([this] { FetchProfile(); }), FailAndLogOut());
}

void FacebookLoginEvent::FetchProfile() {
    Logger::Info("Fetching User Profile ...");
    UpdateProgress(FacebookLoggedInPercentage);
    const auto onProfile = [this](const FacebookUser& profile) {
        TakeProfile(profile);
        FetchFriends();
    };
    _facebookService->FetchUserProfile(WhileHere(onProfile), FailAndLogOut());
}

void FacebookLoginEvent::TakeProfile(const FacebookUser& profile) {
    UpdateProgress(ProfileFetchedPercentage);
    _userModel->UserId = std::to_string(profile.UserId);
    _userModel->Username = profile.Name;
    _userModel->FirstName = profile.FirstName;
    _userModel->Email = profile.Email;
    _userModel->LastName = profile.LastName;
    _userModel->Currency = profile.Currency;
    Logger::Info("Facebook User Profile retrieved successfully");
}

// The login goes on even if the friends can't be fetched.
void FacebookLoginEvent::FetchFriends() {
    Logger::Info("Fetching User Friends ...");
    const auto goOn = WhileHere([this](const auto&...) { OnEventSucceeded(); });
    _facebookService->FetchUserFriends(goOn, goOn);
}

IFacebookService::Failure FacebookLoginEvent::FailAndLogOut() {
    return WhileHere([this](const Error& error) {
        OnEventFailed(error);
        _facebookService->Logout();
    });
}

}    // namespace Tessaro
