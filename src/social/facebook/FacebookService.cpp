#include "social/facebook/FacebookService.h"

#include <algorithm>
#include <utility>

#include "engine/assets/deployment.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"
#include "engine/json/json.h"
#include "shell/events/Error.h"
#include "shell/logging/Logger.h"
#include "social/facebook/FacebookSdk.h"

namespace Tessaro {

namespace {

using SdkResult = std::optional<FacebookSdk::Result>;

constexpr char FriendsPermission[] = "user_friends";

// Any callback may be missing.
template <class Callback, class... Arguments> void Tell(const Callback& callback, const Arguments&... arguments) {
    if (callback) callback(arguments...);
}

struct GraphProfile : FacebookUser {
    struct PricePoints {
        std::optional<std::string> UserCurrency;
        void Describe(engine::JsonFields& fields) { fields("user_currency", UserCurrency); }
    } Prices;

    void Describe(engine::JsonFields& fields) {
        fields("id", UserId);
        fields("name", Name);
        fields("email", Email);
        fields("first_name", FirstName);
        fields("last_name", LastName);
        fields("payment_mobile_pricepoints", Prices);
    }
};

struct SentAppRequest {
    std::string RequestId;
    std::vector<std::string> To;
    void Describe(engine::JsonFields& fields) {
        fields("request", RequestId);
        fields("to", To);
    }
};

// None when the text is no such record.
template <class T> std::optional<T> ReadRawResult(const std::string& json) {
    try {
        return engine::ReadJson<std::optional<T>>(json);
    } catch (const engine::FormatError&) { return std::nullopt; }
}

std::optional<FacebookUser> ReadOwnProfile(const std::string& json) {
    const auto profile = ReadRawResult<GraphProfile>(json);
    if (!profile) return std::nullopt;
    FacebookUser user = *profile;
    if (const auto& currency = profile->Prices.UserCurrency)
        user.Currency = *currency == "USD" || *currency == "EUR" ? *currency : "TRY";
    return user;
}

// None when the player is logged in now.
std::optional<Error> LoginErrorOf(const SdkResult& result) {
    if (!result) {
        Logger::Error("Facebook Login Failed with Empty SDK Response");
        return Error(ErrorType::Default);
    }
    if (!result->Error.empty()) {
        Logger::Error("Facebook Login Failed: {0}", result->Error);
        return Error(ErrorType::FacebookSdkError, result->Error);
    }
    if (result->Cancelled) {
        Logger::Warn("Facebook Login Cancelled by User: {0}", result->RawResult);
        return Error(ErrorType::FacebookLoginCancelled, result->RawResult);
    }
    if (FacebookSdk::IsLoggedIn()) return std::nullopt;
    Logger::Error("Facebook Login Failed!");
    return Error(ErrorType::LoginFailed);
}

bool HasSdkFailed(const SdkResult& result) { return !result || !result->Error.empty(); }
Error SdkErrorOf(const SdkResult& result) { return Error(ErrorType::FacebookSdkError, result ? result->Error : ""); }

}    // namespace

bool FacebookService::IsSupported() const { return FacebookSdk::IsPresent(); }

std::optional<std::string> FacebookService::GetAccessToken() const {
    const auto token = FacebookSdk::CurrentAccessToken();
    return token ? std::optional(token->TokenString) : std::nullopt;
}

std::optional<std::string> FacebookService::GetFbUserId() const {
    const auto token = FacebookSdk::CurrentAccessToken();
    return token ? std::optional(token->UserId) : std::nullopt;
}

bool FacebookService::IsLoggedIn() const { return !GetAccessToken().value_or("").empty(); }

bool FacebookService::HasPermission(const std::string& permission) const {
    const auto token = FacebookSdk::CurrentAccessToken();
    return token && std::ranges::find(token->Permissions, permission) != token->Permissions.end();
}

void FacebookService::Init(std::function<void()> initCallback) {
    if (FacebookSdk::IsInitialized()) {
        ActivateApp();
        return Tell(initCallback);
    }
    FacebookSdk::Init([weak = weak_from_this(), initCallback] {
        const auto self = weak.lock();
        if (!self) return;
        if (FacebookSdk::IsInitialized()) self->ActivateApp();
        else if (self->IsSupported()) Logger::Error("Facebook Failed to Initialize");
        Tell(initCallback);
    });
}

void FacebookService::ActivateApp() {
    if (std::exchange(_isFbAppActivated, true)) return;
    Logger::Info("Activating Facebook App");
    FacebookSdk::ActivateApp();
}

void FacebookService::Login(Success loginSuccessCallback, Failure errorCallback) {
    if (FacebookSdk::IsLoggedIn()) {
        Logger::Info("Facebook Already logged in");
        return Tell(loginSuccessCallback);
    }
    FacebookSdk::LogInWithReadPermissions({"public_profile", "email", FriendsPermission}, [=](const SdkResult& result) {
        if (const auto error = LoginErrorOf(result)) return Tell(errorCallback, *error);
        Logger::Info("Facebook Login Success!");
        Tell(loginSuccessCallback);
    });
}

void FacebookService::Logout() {
    if (FacebookSdk::IsLoggedIn()) FacebookSdk::LogOut();
    _friendsList.clear();
}

void FacebookService::FetchUserProfile(std::function<void(const FacebookUser&)> successCallback,
                                       Failure errorCallback) {
    if (!FacebookSdk::IsLoggedIn()) return Tell(errorCallback, Error(ErrorType::Default));
    const std::string query = "/me?fields=id,name,first_name,last_name,email,payment_mobile_pricepoints";
    FacebookSdk::GraphGet(query, [=](const SdkResult& result) {
        const auto user = HasSdkFailed(result) ? std::nullopt : ReadOwnProfile(result->RawResult);
        if (user) Tell(successCallback, *user);
        else Tell(errorCallback, SdkErrorOf(result));
    });
}

void FacebookService::FetchUserFriends(Success successCallback, Failure errorCallback) {
    if (!FacebookSdk::IsLoggedIn() || !HasPermission(FriendsPermission))
        return Tell(errorCallback, Error(ErrorType::Default));
    const auto onResult = [weak = weak_from_this(), successCallback, errorCallback](const SdkResult& result) {
        const auto self = weak.lock();
        if (!self) return;
        if (HasSdkFailed(result) || result->RawResult.empty()) return Tell(errorCallback, SdkErrorOf(result));
        const auto friends = ReadRawResult<FacebookFriendsGraphResponse>(result->RawResult);
        if (!friends) return Tell(errorCallback, Error(ErrorType::Default));
        self->_friendsList = friends->Data;
        Tell(successCallback);
    };
    FacebookSdk::GraphGet("me/friends?name&limit=5000&fields=id,name", onResult);
}

std::vector<std::int64_t> FacebookService::GetRoster() const {
    std::vector<std::int64_t> ids;
    for (const FacebookFriend& person : _friendsList) ids.push_back(person.UserId);
    return ids;
}

std::string FacebookService::GetProfilePictureUrl(const std::string& uid, int width, int height) const {
    const std::string host = engine::DeploymentValue("PictureUrl");    // empty in a deployment without pictures
    if (host.empty() || uid.empty() || uid.starts_with('-')) return {};
    // The id comes from a server: encoded, it can't lead the application's token to another path.
    return host + engine::Format("/{0}/picture?width={1}&height={2}&fields=picture&access_token={3}",
                                 engine::FormEncode(uid), width, height, engine::DeploymentValue("FacebookAppToken"));
}

void FacebookService::GetReadPermission(const std::string& permission, Success successCallback, Failure errorCallback) {
    if (!FacebookSdk::IsLoggedIn()) return Tell(errorCallback, Error(ErrorType::LoginFailed));
    FacebookSdk::LogInWithReadPermissions({permission}, [=](const SdkResult& result) {
        if (!result) return;
        if (!result->Error.empty()) Tell(errorCallback, SdkErrorOf(result));
        else if (result->Cancelled) Tell(errorCallback, Error(ErrorType::FacebookLoginCancelled));
        else if (result->RawResult.empty()) Tell(errorCallback, Error(ErrorType::RestError));
        else Tell(successCallback);
    });
}

void FacebookService::SendAppRequest(const std::string& message, const std::vector<std::string>& to,
                                     const std::string& title,
                                     std::function<void(const IFacebookInAppRequestResult&)> successCallback,
                                     Failure errorCallback) {
    FacebookSdk::AppRequest(message, to, title, [=](const SdkResult& result) {
        if (HasSdkFailed(result)) return Tell(errorCallback, SdkErrorOf(result));
        // A cancelled request has sent nothing either: it reports both errors.
        if (result->Cancelled) Tell(errorCallback, Error(ErrorType::FacebookInviteCancelled));
        const SentAppRequest sent = ReadRawResult<SentAppRequest>(result->RawResult).value_or(SentAppRequest());
        if (result->Cancelled || sent.RequestId.empty() || engine::Join(sent.To, ",").empty())
            return Tell(errorCallback, Error(ErrorType::FacebookInviteListEmpty));
        Tell(successCallback, IFacebookInAppRequestResult{{}, /*Cancelled=*/false, sent.RequestId, sent.To});
    });
}

}    // namespace Tessaro
