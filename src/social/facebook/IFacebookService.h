#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "shell/events/Error.h"

namespace Tessaro {

struct FacebookStatusResponse;

inline constexpr int ProfilePictureSize = 128;    // in pixels, both ways

// The player's own Facebook profile.
struct FacebookUser {
    std::int64_t UserId = 0;
    std::string Name, Email, FirstName, LastName;
    std::string Currency;    // "TRY", "USD", "EUR", or empty when it isn't known
};

struct IFacebookInAppRequestResult {
    std::string Error;
    bool Cancelled = false;
    std::string RequestId;
    std::vector<std::string> To;
};

struct IFacebookService {
    using Success = std::function<void()>;
    using Failure = std::function<void(const Error&)>;

    virtual ~IFacebookService() = default;
    virtual bool IsSupported() const = 0;    // whether this device has the SDK: without it nobody can log in
    virtual std::optional<std::string> GetAccessToken() const = 0;
    virtual std::optional<std::string> GetFbUserId() const = 0;
    virtual void Init(std::function<void()> initCallback) = 0;    // called even when it failed
    virtual void Login(Success loginSuccessCallback, Failure errorCallback) = 0;
    virtual void FetchUserProfile(std::function<void(const FacebookUser&)> successCallback, Failure errorCallback) = 0;
    virtual void FetchUserFriends(Success successCallback, Failure errorCallback) = 0;
    virtual bool HasPermission(const std::string& permission) const = 0;
    virtual std::vector<std::int64_t> GetRoster() const = 0;    // the fetched friends
    virtual void Logout() = 0;
    // Empty for guests and computer players.
    virtual std::string GetProfilePictureUrl(const std::string& uid, int width, int height) const = 0;
    virtual void GetReadPermission(const std::string& permission, Success successCallback, Failure errorCallback) = 0;
    virtual void SendAppRequest(const std::string& message, const std::vector<std::string>& to,
                                const std::string& title,
                                std::function<void(const IFacebookInAppRequestResult&)> successCallback,
                                Failure errorCallback) = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual void SetFacebookStatusRetrieved(bool value) = 0;
    virtual void SetFacebookReachable(const FacebookStatusResponse& response) = 0;
    virtual bool IsFacebookStatusRetrieved() const = 0;
    virtual bool IsFacebookReachable() const = 0;
};

}    // namespace Tessaro
