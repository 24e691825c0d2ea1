/*
 * Checks how a player's compliance PIN is fetched, kept and refused, and how the address of the
 * privacy portal is put together. GetPin() runs frames until the cache has a result, which holds
 * either the PIN or an error with a code and a category. The number of requests at the backend
 * shows whether a PIN came from the cache.
 */
#include "sdk_services/compliance/CompliancePinCache.h"
#include "sdk_services/compliance/ComplianceUtils.h"
#include "tests/sdk_services/kit_fixture.h"

namespace {

using namespace Compliance;

struct CompliancePinTest : tests::KitTest {
    PinResult GetPin(std::optional<Pid> player = {}) { return Await(kit->Get<CompliancePinCacheBase>()->Get(player)); }
};

TEST_F(CompliancePinTest, IsAskedForOnceAWeek) {
    SignIn();
    const engine::DateTime start = engine::clock.UtcNow();
    // A PIN serves for less than 168 hours: at 167 there is still one request, at 168 a second one
    // goes out, and at 169 that newer PIN is used.
    const std::pair<int, std::size_t> hoursAndRequests[] = {{0, 1}, {7 * 24 - 1, 1}, {7 * 24, 2}, {7 * 24 + 1, 2}};
    for (const auto& [hours, requests] : hoursAndRequests) {
        engine::clock.SetUtcNow(start + engine::TimeSpan::FromHours(hours));
        EXPECT_EQ(GetPin().SuccessValue(), backend.PinOf(Player));
        EXPECT_THAT(backend.Web().Requests(), SizeIs(requests)) << hours;
    }
    // The key holds both app and player, so neither shares a stored PIN with another.
    const std::string key = "compliance_pin_" + backend.AppId() + "_9007199254740993";
    EXPECT_EQ(kit->Get<Vantor::Core::Util::PreferencesBase>()->GetString(key), backend.PinOf(Player));
}

TEST_F(CompliancePinTest, EveryFailureIsAResult) {
    EXPECT_EQ(GetPin().ErrorValue().Code, 4998) << "nobody is signed in";
    SignIn();
    EXPECT_EQ(GetPin(Pid(5)).ErrorValue().Category, ComplianceServiceErrorCategory::Precondition);
    // Both refusals above, for no session and for a player who isn't signed in, happen before
    // anything is sent.
    EXPECT_THAT(backend.Web().Requests(), IsEmpty());
    reports.Take();

    // The last body is well formed but names another app, so its PIN must be neither returned nor
    // written to a report.
    for (const char* body : {"<html>", "[]", R"({"status_code":0,"data":{}})", R"({"status_code":5})",
                             R"({"status_code":0,"data":{"pin":"24680","app_id":"x"}})"}) {
        AnswerWith(body);
        EXPECT_EQ(GetPin().ErrorValue().Code, 4999) << body;
        EXPECT_THAT(reports.Take(), ElementsAre(Not(HasSubstr("24680")))) << body;
    }
    backend.Web().Fail("*", WebFault::ClosedLine());
    EXPECT_EQ(GetPin().ErrorValue().Code, 4999);

    backend.Web().Mend();
    backend.DeletePlayer(Player);
    const ComplianceErrorData deleted = GetPin().ErrorValue();
    EXPECT_EQ(deleted.Category, ComplianceServiceErrorCategory::PlayerDeleted);
    // The text form of an error must keep enough to be parsed back into an equal one.
    EXPECT_EQ(ComplianceErrorData::Parse(deleted.ToString()), deleted);
}

TEST(PrivacyPortal, OpensSignedInAtAPage) {
    // The page may come with or without a leading slash, and the "&" in the PIN is escaped so that
    // it can't start another parameter.
    for (const char* path : {"delete", "/delete"})
        EXPECT_EQ(ComplianceUtils::PortalUrlAutoLogin(12, Pid(34), "56&x", path),
                  "https://privacy.example.com/#/app/12/player/34/delete?playerPin=56%26x");
}

}    // namespace
