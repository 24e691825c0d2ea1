#include "engine/device/phone.h"

#include <gtest/gtest.h>

#include "engine/async/main_thread.h"
#include "engine/device/bridge.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

using namespace engine;

namespace {

class Phone : public testing::Test {
protected:
    Phone() { RegisterPhoneClasses(); }
    template <class T> static T Ask(const std::string& method, const char* field) {
        const auto result = NewNative("com.example.DeviceInfo")->Call<NativeLink>("Vantor_Core_Platform_" + method);
        EXPECT_EQ(result->Get<std::string>("exceptionString"), "");
        return result->Get<T>(field);
    }
};

TEST_F(Phone, TellsAboutThisDevice) {
    screen.cutOuts = {{10, 20, 30, 40}};
    device.Battery.Set({0.5f, BatteryState::Full});
    device.Model.Set("X1");
    EXPECT_EQ(Ask<std::string>("MainDisplaySize", "stringResult"), "1280:720");
    EXPECT_EQ(Ask<std::string>("MainDisplayNotchFrame", "stringResult"), "10:20:30:40");
    EXPECT_EQ(Ask<double>("RemainingBatteryPercentage", "doubleResult"), 50);
    EXPECT_EQ(Ask<double>("ChargingMode", "doubleResult"), 1);
    EXPECT_FALSE(Ask<bool>("IsTablet", "boolResult"));
    EXPECT_EQ(Ask<std::string>("DeviceModel", "stringResult"), "X1");
    const std::string text = NativeClass("DeviceInfo")->Call<std::string>("Vantor_Core_Platform_DeviceModel");
    EXPECT_EQ(text, "X1");    // some callers take the text itself
    EXPECT_TRUE(Ask<std::string>("GetDeviceStorageInfos", "stringResult").starts_with(R"([{"TotalSizeInBytes":")"));
    screen.cutOuts.clear();
    device.Battery.Reset();
    device.Model.Reset();
}

TEST_F(Phone, EachProfileHasAnIdOfItsOwnForGood) {
    const tests::TemporaryDirectory one, other;
    const auto idIn = [](const std::string& profile) {
        files::SetDataDirectory(profile);
        return Ask<std::string>("AndroidId", "stringResult");
    };
    const std::string first = idIn(one.Path());
    EXPECT_EQ(first.size(), 16u);
    EXPECT_NE(idIn(other.Path()), first);
    EXPECT_NE(idIn(""), first);
    EXPECT_EQ(idIn(one.Path()), first);

    files::DeleteFile(one / "secrets.key");    // by its player, who begins anew in the same place
    idIn("");
    EXPECT_NE(idIn(one.Path()), first);
    files::SetDataDirectory("");
}

TEST_F(Phone, EveryQuestionHasAnAnswer) {
    const NativeLink type = NativeClass("DeviceInfo");
    for (const auto& [name, method] : type->methods) EXPECT_NO_THROW(type->Call<NativeLink>(name)) << name;
}

TEST_F(Phone, TheAdvertisingIdComesLaterOrNever) {
    std::vector<std::string> ids;
    const auto fetch = [&] {
        const NativeLink callback = NativeProxy({{"onResult", [&](std::string id, bool) { ids.push_back(id); }}});
        NewNative("AdvertisingIdFetcher")->Call("requestAdvertisingId", callback);
        EXPECT_TRUE(ids.empty());
        mainThread.RunPosted();
    };
    fetch();
    EXPECT_TRUE(ids.empty());
    advertisingId = "test-id";
    fetch();
    advertisingId.clear();
    EXPECT_EQ(ids, std::vector<std::string>{"test-id"});
}

TEST_F(Phone, HasAnActivityButNoPlayServices) {
    files::SetDataDirectory("");
    const auto activity = NativeClass("Player")->Get<NativeLink>("currentActivity");
    const auto files = activity->Call<NativeLink>("getApplicationContext")->Call<NativeLink>("getFilesDir");
    EXPECT_EQ(files->Call<std::string>("getAbsolutePath"), "");
    const auto services = NativeClass("GoogleApiAvailability")->Call<NativeLink>("getInstance");
    EXPECT_NE(services->Call<int>("isGooglePlayServicesAvailable", activity), 0);
}

}    // namespace
