#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "social/facebook/IFacebookService.h"
#include "web_api/responses/FacebookResponses.h"

namespace Tessaro {

// The game's only contact with the Facebook SDK. Made with std::make_shared. Main thread only.
class FacebookService : public IFacebookService, public std::enable_shared_from_this<FacebookService> {
public:
    bool IsSupported() const override;
    std::optional<std::string> GetAccessToken() const override;
    std::optional<std::string> GetFbUserId() const override;
    void Init(std::function<void()> initCallback) override;
    void Login(Success loginSuccessCallback, Failure errorCallback) override;
    void FetchUserProfile(std::function<void(const FacebookUser&)> successCallback, Failure errorCallback) override;
    void FetchUserFriends(Success successCallback, Failure errorCallback) override;
    bool HasPermission(const std::string& permission) const override;
    std::vector<std::int64_t> GetRoster() const override;
    void Logout() override;
    std::string GetProfilePictureUrl(const std::string& uid, int width, int height) const override;
    void GetReadPermission(const std::string& permission, Success successCallback, Failure errorCallback) override;
    void SendAppRequest(const std::string& message, const std::vector<std::string>& to, const std::string& title,
                        std::function<void(const IFacebookInAppRequestResult&)> successCallback,
                        Failure errorCallback) override;
    bool IsLoggedIn() const override;
    void SetFacebookStatusRetrieved(bool value) override { _isFacebookStatusRetrieved = value; }
    void SetFacebookReachable(const FacebookStatusResponse& response) override {
        _isFacebookReachable = response.Status;
    }
    bool IsFacebookStatusRetrieved() const override { return _isFacebookStatusRetrieved; }
    bool IsFacebookReachable() const override { return _isFacebookReachable; }

private:
    void ActivateApp();

    std::vector<FacebookFriend> _friendsList;
    bool _isFbAppActivated = false;
    bool _isFacebookStatusRetrieved = false, _isFacebookReachable = false;
};

}    // namespace Tessaro
