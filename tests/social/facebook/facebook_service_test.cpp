#include <gmock/gmock.h>

#include "engine/assets/deployment.h"
#include "engine/async/main_thread.h"
#include "social/facebook/FacebookService.h"
#include "standin/social/facebook_sdk.h"

namespace Tessaro {
namespace {

using enum standin::FacebookSdk::Outcome;

class FacebookServices : public testing::Test {
protected:
    using Heard = std::vector<std::optional<ErrorType>>;    // none is a success

    // What the two callbacks hear, up to the next frame.
    template <class Call> Heard Hear(const Call& call) {
        Heard heard;
        call([&](const auto&...) { heard.emplace_back(); }, [&](const Error& error) { heard.push_back(error.Type); });
        engine::mainThread.RunPosted();
        return heard;
    }
    Heard Init() {
        return Hear([this](auto done, auto) { service->Init(done); });
    }
    Heard Login() {
        return Hear([this](auto done, auto failed) { service->Login(done, failed); });
    }
    Heard Friends() {
        return Hear([this](auto done, auto failed) { service->FetchUserFriends(done, failed); });
    }
    Heard Permit() {
        return Hear([this](auto done, auto failed) { service->GetReadPermission("user_friends", done, failed); });
    }
    Heard Invite(const std::vector<std::string>& to) {
        return Hear([&](auto done, auto failed) { service->SendAppRequest("Come", to, "Okey", done, failed); });
    }

    const Heard success{std::nullopt};
    std::optional<standin::FacebookSdk> sdk{std::in_place};
    const std::shared_ptr<IFacebookService> service = std::make_shared<FacebookService>();
};

TEST_F(FacebookServices, ThePracticeAccountSignsInAndOut) {
    sdk->Phone().script = {Failed};
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Init(), success);
    EXPECT_EQ(sdk->Phone().activations, 1);

    sdk->Phone().script = {Cancelled, Failed, NoResult};
    for (const ErrorType type : {ErrorType::FacebookLoginCancelled, ErrorType::FacebookSdkError, ErrorType::Default})
        EXPECT_EQ(Login(), Heard{type});
    EXPECT_FALSE(service->IsLoggedIn());
    EXPECT_EQ(Login(), success);
    EXPECT_EQ(service->GetFbUserId(), "100001");
    sdk->Phone().script = {Cancelled};
    EXPECT_EQ(Login(), success) << "without a dialog";
    sdk->Phone().script.clear();

    for (const auto& [currency, expected] : {std::pair{"EUR", "EUR"}, {"GBP", "TRY"}, {"", ""}}) {
        sdk->Phone().currency = currency;
        FacebookUser user;
        service->FetchUserProfile([&](const FacebookUser& profile) { user = profile; }, /*errorCallback=*/nullptr);
        engine::mainThread.RunPosted();
        EXPECT_EQ(std::to_string(user.UserId) + user.FirstName + user.Currency, std::string("100001Deniz") + expected);
    }
    service->Logout();
    EXPECT_FALSE(service->GetAccessToken());
}

TEST_F(FacebookServices, FriendsNeedTheirPermission) {
    sdk->Phone().declinedPermissions = {"user_friends"};
    Login();
    EXPECT_EQ(Friends(), Heard{ErrorType::Default});
    sdk->Phone().declinedPermissions.clear();
    sdk->Phone().script = {Cancelled};
    EXPECT_EQ(Permit(), Heard{ErrorType::FacebookLoginCancelled});
    EXPECT_EQ(Permit(), success);
    EXPECT_EQ(Friends(), success);
    sdk->Phone().script = {Failed};
    EXPECT_EQ(Friends(), Heard{ErrorType::FacebookSdkError});
    EXPECT_THAT(service->GetRoster(), testing::ElementsAre(100002, 100003, 100004, 100005));

    EXPECT_EQ(Invite({"100002"}), success);
    EXPECT_EQ(Invite({}), Heard{ErrorType::FacebookInviteListEmpty});
    sdk->Phone().script = {Cancelled};
    EXPECT_EQ(Invite({"100002"}), (Heard{ErrorType::FacebookInviteCancelled, ErrorType::FacebookInviteListEmpty}));
}

TEST_F(FacebookServices, WithoutAnSdkEveryCallEnds) {
    sdk.reset();
    EXPECT_EQ(Init(), success);
    EXPECT_EQ(Login(), Heard{ErrorType::Default});
    EXPECT_EQ(Friends(), Heard{ErrorType::Default});
    EXPECT_EQ(Permit(), Heard{ErrorType::LoginFailed});
    EXPECT_EQ(Invite({"1"}), Heard{ErrorType::FacebookSdkError});
    service->Logout();
}

TEST_F(FacebookServices, OnlyItsPeopleHavePictures) {
    EXPECT_EQ(service->GetProfilePictureUrl("-5", 128, 128) + service->GetProfilePictureUrl("", 128, 128), "");
    EXPECT_EQ(service->GetProfilePictureUrl("5", 128, 64),
              engine::DeploymentValue("PictureUrl") + "/5/picture?width=128&height=64&fields=picture&access_token=" +
                  engine::DeploymentValue("FacebookAppToken"));
}

}    // namespace
}    // namespace Tessaro
