#pragma once
#include "social/facebook/IFacebookService.h"

namespace fakes {

// Nobody is logged in there, unless the test says so, and nobody gets in.
class Facebook : public Tessaro::IFacebookService {
public:
    int logouts = 0;
    bool isLoggedIn = false, startsSlowly = false;
    std::function<void()> onStarted;    // for the test to call after a slow start

    bool IsSupported() const override { return true; }
    std::optional<std::string> GetAccessToken() const override { return {}; }
    std::optional<std::string> GetFbUserId() const override { return {}; }
    void Init(std::function<void()> initCallback) override {
        if (startsSlowly) onStarted = std::move(initCallback);
        else initCallback();
    }
    void Login(Success, Failure errorCallback) override { Refuse(errorCallback); }
    void FetchUserProfile(std::function<void(const Tessaro::FacebookUser&)>, Failure errorCallback) override {
        Refuse(errorCallback);
    }
    void FetchUserFriends(Success, Failure errorCallback) override { Refuse(errorCallback); }
    bool HasPermission(const std::string&) const override { return false; }
    std::vector<std::int64_t> GetRoster() const override { return {}; }
    void Logout() override { ++logouts; }
    std::string GetProfilePictureUrl(const std::string&, int, int) const override { return {}; }
    void GetReadPermission(const std::string&, Success, Failure errorCallback) override { Refuse(errorCallback); }
    void SendAppRequest(const std::string&, const std::vector<std::string>&, const std::string&,
                        std::function<void(const Tessaro::IFacebookInAppRequestResult&)>,
                        Failure errorCallback) override {
        Refuse(errorCallback);
    }
    bool IsLoggedIn() const override { return isLoggedIn; }
    void SetFacebookStatusRetrieved(bool) override {}
    void SetFacebookReachable(const Tessaro::FacebookStatusResponse&) override {}
    bool IsFacebookStatusRetrieved() const override { return false; }
    bool IsFacebookReachable() const override { return false; }

private:
    static void Refuse(const Failure& errorCallback) {
        errorCallback(Tessaro::Error(Tessaro::ErrorType::FacebookSdkError));
    }
};

}    // namespace fakes
