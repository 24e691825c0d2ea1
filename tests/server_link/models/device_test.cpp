#include <gtest/gtest.h>

#include "core_runtime/platform/DeviceInfoDefault.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"

using namespace Tessaro;

namespace {

struct Phone : Vantor::Core::Platform::DeviceInfoDefault {
    std::string LocaleCode() const override { return locale; }
    std::string ConnectionType() const override { return "WIFI"; }
    std::string CarrierName() const override { return ""; }
    std::string AndroidId() const override { return "a1"; }
    std::string locale;
};

TEST(DeviceTest, SpeaksTurkishOrEnglish) {
    const auto phone = std::make_shared<Phone>();
    const KovelaDeviceInfo device(phone);
    const std::map<std::string, std::string> cases{{"tr_TR", "tr"}, {"TR-tr", "tr"}, {"tr", "tr"}, {"", "tr"},
                                                   {"TR", "en"},    {"en_US", "en"}, {"de", "en"}, {"Unknown", "en"}};
    for (const auto& [locale, language] : cases) {
        phone->locale = locale;
        EXPECT_EQ(device.LocaleCode(), language) << locale;
    }
    EXPECT_EQ(device.ConnectionType(), "NETWORK(WIFI),CARRIER()");
    EXPECT_EQ(device.DeviceUniqueIdentifier(), "a1");
    phone->locale = "tr_TR";
    EXPECT_EQ(device.ToString(), "Unknown tr_TR Android AndroidPhone a1");
}

TEST(DeviceTest, ReadsWhichBuildItIs) {
    const std::pair<const char*, int> numbers[] = {{"417", 417}, {"", 0}, {"4.17", 0}, {"99999999999", 0}};
    for (const auto& [text, number] : numbers)
        EXPECT_EQ(BuildData::Read(R"({"BuildVersion": "2.1", "BuildNumber": ")" + std::string(text) + "\"}").Number(),
                  number)
            << text;
    EXPECT_EQ(BuildData::Read("{\"BuildVersion\": \"2.1\", ").BuildVersion, "");
    EXPECT_EQ(BuildData::Read({}).Number(), 0);
    EXPECT_NE(BuildInfo::Version(), "");
}

}    // namespace
