/*
 * Checks small records of the kit that need no server: identifiers made from text or numbers, the
 * release built from the known packages, and the JSON of performance metrics. Bad identifiers
 * become empty and leave a report instead of throwing. The list of packages is shared by the whole
 * process, so a test that adds to it has to clear up.
 */
#include <gmock/gmock.h>

#include "core_runtime/json/Json.h"
#include "sdk_services/common/Identifiers.h"
#include "sdk_services/container/OrvikReleaseInfo.h"
#include "sdk_services/container/PackageDataManager.h"
#include "sdk_services/log/PerformanceMetrics.h"
#include "tests/sdk_services/reports.h"

namespace {

using namespace Vantor::Orvik::Services;
using testing::ElementsAre, testing::HasSubstr, testing::Not;

TEST(ServiceIdentifiers, AnInvalidOneIsEmptyAndReported) {
    using namespace Common;
    tests::KitReports reports;
    EXPECT_EQ(Kesh("9223372036854775807").Value(), INT64_MAX);
    // A Snuid is kept as text, so its leading zero stays. The single digit "1" is refused further
    // down.
    EXPECT_EQ(Snuid("01").ToString(), "01");
    EXPECT_LT(Snuid(), Snuid("01"));
    EXPECT_EQ(Kesh(-5), Kesh());
    EXPECT_EQ(Kesh("x"), Kesh());
    EXPECT_EQ(Pid::FromKesh(Kesh()), Pid());
    EXPECT_EQ(Snuid("1").ToString(), "not set");
    // One report for each bad value, in order. Making an empty Kesh() is not an error, but turning
    // one into a Pid is.
    EXPECT_THAT(reports.Take(), ElementsAre(HasSubstr("kesh > 0"), HasSubstr("unable to parse 'x' as long"),
                                            HasSubstr("pid > 0"), HasSubstr("'1' is invalid Snuid")));
}

TEST(KitRelease, ListsThePackagesWithAnIdAndTakesTheHighestVersionOfAll) {
    using namespace Vantor::Core;
    PackageDataManager::AddCorePackages();
    EXPECT_EQ(OrvikReleaseInfo::GetInfo().VersionStatString(), "2023-3-2");
    PackageDataManager::AddPackage("Without.Id", "9999.1.1", "2024.1");
    const ReleaseInfo info = OrvikReleaseInfo::GetInfo();
    // The package without an id is not listed, yet its "2024.1" is the highest release and wins.
    // The missing third part shows as -1.
    EXPECT_EQ(info.VersionStatString(), "2024-1--1");
    EXPECT_THAT(info.PackageStatString(), HasSubstr("AD-2023.3.2;AE-2023.3.2;"));
    EXPECT_THAT(info.PackageStatString(), Not(HasSubstr("9999")));
    PackageDataManager::AddPackage("Without.Id", "", "");    // a package can't be removed, only emptied
}

TEST(PerformanceMetrics, SendTheirBasesMembersAndThenTheirOwn) {
    const auto text = [](const Log::IPerformanceMetric& metric) {
        return Vantor::Core::JsonUtil::Json::Serialize(metric.ToJson());
    };
    EXPECT_EQ(Log::PerformanceMetricLevel().ToJson().Size(), 16u);
    Log::PerformanceMetricDeviceInfo device;
    device.DeviceSKU = "s";
    device.OSVersion = "13";
    EXPECT_THAT(text(device), HasSubstr(R"("deviceSKU":"s","deviceType":null)"));
    // Members that were never set are sent as null, and the metric's own come after those of its
    // base.
    EXPECT_THAT(text(device), HasSubstr(R"("sessionId":null,"osVersion":"13"})"));
    Log::PerformanceMetricLoginFunnel funnel;
    // An empty confirmation method is left out altogether instead of being sent as null.
    funnel.ConfirmationMethod = "";
    EXPECT_EQ(text(funnel), R"({"category":null,"loginType":null,"context":null,"funnelStep":null})");
}

}    // namespace
