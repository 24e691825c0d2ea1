/*
 * Checks how facts about a device are read, translated, cached and handed out. A fake provider
 * that counts its questions shows which answers the caching decorator keeps, and a faked phone
 * feeds raw texts and numbers to the Android reader, to see what it makes of them. Further tests
 * cover the instance shared by the process and the container, and the editor's reader, which draws
 * on engine globals. Those globals, the preferences and the shared instance outlive a single test,
 * so the tests that change them put them back at the end.
 */
#include <gmock/gmock.h>

#include "core_runtime/platform/DeviceInfo.h"
#include "core_runtime/platform/DeviceInfoAndroid.h"
#include "core_runtime/platform/DeviceInfoCacheDecorator.h"
#include "core_runtime/platform/DeviceInfoDefault.h"
#include "core_runtime/platform/DeviceInfoEditor.h"
#include "engine/async/main_thread.h"
#include "engine/device/bridge.h"
#include "engine/device/device.h"
#include "engine/device/phone.h"
#include "engine/device/screen.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "tests/support/temporary_directory.h"

namespace Vantor::Core::Platform {

static void PrintTo(const Size& size, std::ostream* out) { *out << size.Width << " x " << size.Height; }
static void PrintTo(const Rect& rect, std::ostream* out) {
    *out << rect.X << " " << rect.Y << " " << rect.Width << " " << rect.Height;
}

namespace {

using testing::ElementsAre;

// Answers as it is told to, and counts the questions.
struct Told : DeviceInfoBase {
    // The question is counted before the throw, so a failed one shows up in the count as well.
    template <class T> T Answer(const T& answer) const {
        ++questions;
        if (fails) throw std::runtime_error("no answer");
        return answer;
    }
    Core::Platform::FormFactor FormFactor() const override { return Answer(formFactor); }
    std::string DeviceUniqueIdentifier() const override { return Answer(text); }
    std::string CarrierName() const override { return Answer(text); }
    std::string ConnectionType() const override { return Answer(text); }
    double DeviceMemoryMB() const override { return Answer(number); }
    std::int32_t ScreenWidth() const override { return Answer(static_cast<std::int32_t>(number)); }
    float TemperatureInCelsius() const override { return Answer(static_cast<float>(number)); }
    engine::Task<std::int32_t> CPULoadPercentage() const override { return Answer(load.Task()); }

    // Mutable because the questions are const methods and still have to count.
    mutable int questions = 0;
    bool fails = false;
    Core::Platform::FormFactor formFactor{};
    std::string text;
    double number = 0;
    engine::TaskSource<std::int32_t> load;
};

class DeviceInfoCache : public testing::Test {
protected:
    // What two reads give, and how often the provider is asked.
    template <class T> void Expect(T (DeviceInfoBase::*question)() const, const T& answer, int questions) {
        // A new decorator for each call starts with an empty cache, so nothing kept by an earlier
        // Expect can answer. The counter is cleared after construction, which leaves just the two
        // reads below in it.
        const DeviceInfoCacheDecorator cache(told, /*prePopulateCache=*/false);
        told->questions = 0;
        EXPECT_EQ((cache.*question)(), answer);
        EXPECT_EQ((cache.*question)(), answer);
        // 1 means the second read came from the cache, 2 means the first answer was not kept and
        // the provider was asked again.
        EXPECT_EQ(told->questions, questions);
    }
    const std::shared_ptr<Told> told = std::make_shared<Told>();
};

TEST_F(DeviceInfoCache, KeepsWhatCounts) {
    using Base = DeviceInfoBase;
    const std::string unknown = "Unknown";
    // The provider's text is still empty here. The identifier turns it into "Unknown" and keeps
    // that, the carrier name keeps the empty text as it is, and the connection type is asked for
    // anew even when it has a real value, as the "x" below shows.
    Expect(&Base::DeviceUniqueIdentifier, unknown, 1);
    Expect(&Base::CarrierName, std::string(), 1);
    Expect(&Base::ConnectionType, unknown, 2);
    told->text = "x";
    Expect(&Base::DeviceUniqueIdentifier, told->text, 1);
    Expect(&Base::ConnectionType, told->text, 2);

    // NoValue is reported as Unknown and not kept, so a form factor that becomes known later can
    // still get through.
    told->formFactor = FormFactor::NoValue;
    Expect(&Base::FormFactor, FormFactor::Unknown, 2);
    told->formFactor = FormFactor::Tablet;
    Expect(&Base::FormFactor, FormFactor::Tablet, 1);

    // The number is still 0 here, and a width of 0 is not kept. The -1000 that follows comes out
    // as 0 for temperature and memory, and is not kept either.
    Expect(&Base::ScreenWidth, 0, 2);
    told->number = -1000;
    Expect(&Base::TemperatureInCelsius, 0.f, 2);
    Expect(&Base::DeviceMemoryMB, 0., 2);
    told->number = 3072.7;
    // The memory size passes through a float on its way, so the expected value is the float
    // nearest to 3072.7, widened again. Comparing with the double 3072.7 would fail. The width is
    // the same number cut to 3072 by the fake.
    Expect(&Base::DeviceMemoryMB, static_cast<double>(3072.7f), 1);
    Expect(&Base::ScreenWidth, 3072, 1);

    // When the provider throws, the identifier still settles on "Unknown" after one question. The
    // carrier name, whose empty text was kept above, is asked for again after a failure.
    told->fails = true;
    Expect(&Base::DeviceUniqueIdentifier, unknown, 1);
    Expect(&Base::CarrierName, unknown, 2);
    Expect(&Base::TemperatureInCelsius, 0.f, 2);
}

TEST_F(DeviceInfoCache, TurnsAFailedTaskIntoAnAnswer) {
    const DeviceInfoCacheDecorator cache(told);
    // The task is taken while it is still open, so the error set below has to travel through the
    // task that the caller already holds.
    const auto load = cache.CPULoadPercentage();
    EXPECT_FALSE(load.IsDone());
    told->load.SetError(std::make_exception_ptr(std::runtime_error("no answer")));
    EXPECT_EQ(load.Result(), -1);
    // Now the call itself throws, before there is a task. The caller sees the same -1 as for a
    // task that fails later.
    told->fails = true;
    EXPECT_EQ(cache.CPULoadPercentage().Result(), -1);
}

TEST(DeviceInfo, IsOneForTheProcessAndTheContainer) {
    Orvik::Builder builder({});
    builder.Register<OrvikDependencyCorePlatform>();
    const auto orvik = builder.Build(true);
    const auto instance = DeviceInfo::Instance();
    EXPECT_EQ(orvik->Get<DeviceInfoBase>(), instance);
    EXPECT_EQ(DeviceInformation::Get(orvik.get())->BaseInstance(), instance);

    // Null is ignored: the current instance stays in place.
    DeviceInfo::InitializeWithCustomImplementation(nullptr);
    EXPECT_EQ(DeviceInfo::Instance(), instance);
    const auto other = std::make_shared<DeviceInfoDefault>();
    DeviceInformation information(instance);
    // Although `information` was built around `instance`, the new implementation also reaches the
    // static DeviceInfo. The null passed afterwards changes nothing, just as above.
    information.InitializeWithCustomImplementation(other);
    EXPECT_EQ(DeviceInfo::DeviceUniqueIdentifier(), other->DeviceUniqueIdentifier());
    information.InitializeWithCustomImplementation(nullptr);
    EXPECT_EQ(information.DeviceUniqueIdentifier(), other->DeviceUniqueIdentifier());
    DeviceInfo::Reset();
    EXPECT_NE(DeviceInfo::Instance(), other);
    // The check before this asked for an instance again, so a second reset keeps it from reaching
    // later tests.
    DeviceInfo::Reset();

    // A class name that cannot be found gives a usable fallback instead of null. Its platform is
    // Unknown, while its client id is still AndroidPhone.
    const auto unknown = DeviceInfoBuilder::ReflectPlatformDeviceInfo("Vantor.Core.Platform.None");
    EXPECT_EQ(unknown->ClientId(), Util::ClientId::AndroidPhone);
    EXPECT_EQ(unknown->Platform(), Platform::Unknown);
    EXPECT_EQ(unknown->DeviceUniqueIdentifier().size(), 36u);
}

class PhoneInfo : public testing::Test {
protected:
    // The data directory is set before the preferences are reloaded, so that they belong to this
    // test's own folder. The member `device` is built before this body runs, so the tests count on
    // it looking up its answers when asked, not when constructed.
    PhoneInfo() {
        engine::files::SetDataDirectory(directory.Path());
        engine::preferences.Reload();
        engine::RegisterPhoneClasses();
        phone = engine::NativeClass("DeviceInfo");
    }
    // This body runs before the members are destroyed, so the temporary directory still exists
    // while the engine is turned away from it. Registering the classes again replaces the answers
    // that Say has put in.
    ~PhoneInfo() override {
        engine::files::SetDataDirectory("");
        engine::preferences.Reload();
        engine::RegisterPhoneClasses();
    }
    // Makes the faked phone give `answer` to `question`. The type of the argument picks the result
    // field: a literal arrives as const char* and goes to stringResult, a bool to boolResult,
    // anything else to doubleResult. Numbers are therefore passed as doubles, such as 0. for
    // IsPowerSaveMode.
    template <class T> void Say(const std::string& question, T answer) {
        const char* field = std::same_as<T, const char*> ? "stringResult"
                            : std::same_as<T, bool>      ? "boolResult"
                                                         : "doubleResult";
        // Builds a new object for each call. The lambda copies the pointer and not the characters,
        // so a text has to outlive the calls, as literals do.
        const auto result = [=] {
            engine::NativeObject::Methods methods;
            if constexpr (std::same_as<T, const char*>)
                methods.emplace("toString", [answer] { return std::string(answer); });
            return std::make_shared<engine::NativeObject>(
                std::move(methods), engine::NativeObject::Fields{{field, engine::ToNative(answer)}});
        };
        // Replaces an earlier answer, so one test can ask the same question with several answers
        // in turn.
        phone->methods.insert_or_assign("Vantor_Core_Platform_" + question, engine::NativeMethod(result));
    }

    tests::TemporaryDirectory directory;
    engine::NativeLink phone;
    DeviceInfoAndroid device;
};

TEST_F(PhoneInfo, AnswersAreReadAsTheyAreMeant) {
    const auto version = [&](const char* system) {
        Say("OperatingSystem", system);
        const auto version = device.OperatingSystemVersion();
        return version ? version->ToString() : "none";
    };
    // What follows "Android OS " has to be a version and nothing else. A lone 13 becomes 13.0 and
    // commas count as dots, but a missing "OS" or trailing text gives no version at all.
    EXPECT_EQ(version("Android OS 13"), "13.0");
    EXPECT_EQ(version("Android OS 7,1,2"), "7.1.2");
    EXPECT_EQ(version("Android 13"), "none");
    EXPECT_EQ(version("Android OS 13 (beta)"), "none");

    // Sizes and frames are numbers parted by colons. With another separator or a missing part the
    // whole answer is dropped for an empty value, rather than filled in halfway.
    Say("MainDisplaySize", "1080:2340");
    EXPECT_EQ(device.MainDisplaySize(), (Size{1080, 2340}));
    Say("MainDisplaySize", "1080x2340");
    EXPECT_EQ(device.MainDisplaySize(), Size());
    Say("MainDisplayNotchFrame", "1:2:3:4.5");
    EXPECT_EQ(device.MainDisplayNotchFrame(), (Rect{1, 2, 3, 4.5}));
    Say("MainDisplayNotchFrame", "1:2:3");
    EXPECT_EQ(device.MainDisplayNotchFrame(), Rect());

    // Numbers outside the known states become Other. 1e300 fits no integer type, and converting
    // such a double without a range check is undefined behaviour in C++.
    const std::pair<double, ThermalState> states[] = {{-1, ThermalState::Unknown},
                                                      {4, ThermalState::AndroidCritical},
                                                      {7, ThermalState::Other},
                                                      {1e300, ThermalState::Other}};
    for (const auto& [number, state] : states) {
        Say("ThermalState", number);
        EXPECT_EQ(device.ThermalState(), state) << number;
    }
    Say("IsPowerSaveMode", 0.);
    EXPECT_EQ(device.DevicePowerMode(), PowerMode::Balanced);
    Say("AreNotificationsDisplayed", "TRUE");
    EXPECT_EQ(device.AreNotificationsDisplayed(), TriState::True);

    // The sizes may come as text or as numbers, and the external flag as "1" or 0. A size that is
    // left out reads as "Unknown", and an object in place of the array gives an empty list.
    Say("GetDeviceStorageInfos",
        R"([{"TotalSizeInBytes":"100","FreeSizeInBytes":40,"IsExternal":"1"},{"IsExternal":0}])");
    const auto storages = device.DeviceStorageInfos();
    ASSERT_EQ(storages.size(), 2u);
    EXPECT_EQ(storages[0].TotalSizeInBytes + "/" + storages[0].RemainingSizeInBytes, "100/40");
    EXPECT_TRUE(storages[0].IsExternalStorage && !storages[1].IsExternalStorage);
    EXPECT_EQ(storages[1].TotalSizeInBytes, "Unknown");
    Say("GetDeviceStorageInfos", "{}");
    EXPECT_TRUE(device.DeviceStorageInfos().empty());
}

TEST_F(PhoneInfo, TheAdvertisingIdComesLaterAndNotForEveryMaker) {
    // The id is there before the reader is built, but it is taken over only when the main thread
    // runs its posted work. Until then the answers are "Unknown" and False, and the cache must not
    // hold on to them.
    engine::advertisingId = "test-id";
    const auto cached = DeviceInfoBuilder().BuildCaching();
    EXPECT_EQ(cached->GoogleAdvertisingId(), "Unknown");
    EXPECT_EQ(cached->IsAdTrackingEnabled(), TriState::False);
    engine::mainThread.RunPosted();
    // Clearing the engine's id shows that the answers below come from what was taken over, not
    // from a new look at the engine.
    engine::advertisingId.clear();
    EXPECT_EQ(cached->GoogleAdvertisingId(), "test-id");
    EXPECT_EQ(cached->IsAdTrackingEnabled(), TriState::True);
    EXPECT_EQ(cached->GoogleAppSetId(), "Unknown");    // this machine has no Google Play services

    // The maker's name alone moves both the client id and the platform to Amazon's.
    Say("Manufacturer", "Amazon");
    const auto tablet = DeviceInfoBuilder().BuildCaching();
    EXPECT_EQ(tablet->ClientId(), Util::ClientId::Kindle);
    EXPECT_EQ(tablet->Platform(), Platform::Amazon);
    EXPECT_EQ(tablet->GoogleAdvertisingId(), "Unknown");
}

TEST_F(PhoneInfo, TheIdentifierOutlivesTheRun) {
    const std::string identifier = device.DeviceUniqueIdentifier();
    EXPECT_EQ(identifier.size(), 36u);
    // Reloading makes the second reader depend on what the first one stored, not on values left in
    // memory.
    engine::preferences.Reload();
    EXPECT_EQ(DeviceInfoAndroid().DeviceUniqueIdentifier(), identifier);
    EXPECT_EQ(device.PersistentDataPath(), directory.Path());
    EXPECT_FALSE(DeviceInfoAndroid::IsWritable("") || DeviceInfoAndroid::IsWritable(directory / "none"));
}

TEST_F(PhoneInfo, EveryQuestionHasAnAnswer) {
    const DeviceInfoBase& info = device;
    const auto ask = [&info](const char* name, auto question) { EXPECT_NO_THROW((info.*question)()) << name; };
// The list takes three macros, and passing the same one for each asks its members regardless of
// group. Only the name is used, both for the member pointer and for the failure text.
#define ASK(Type, Name, Missing, Counts) ask(#Name, &DeviceInfoBase::Name);
    DEVICE_INFO_MEMBERS(ASK, ASK, ASK)
#undef ASK
}

TEST(DeviceInfoEditor, TellsWhatTheEngineKnows) {
    using namespace engine;
    // The last text is taken apart: 11.0 becomes the version and the part in brackets the feature
    // level. The three answers are joined below to compare them at once.
    device.Graphics.Set({"Maker", "Card", 512, GraphicsApi::Direct3D, "Direct3D 11.0 [level 11.1]"});
    device.Battery.Set({0.5f, BatteryState::Full});
    device.Processor.Set("Maker CPU 1");
    device.HasMouse.Set(true);
    device.HasTouch.Set(false);
    device.Joysticks.Set({"Pad"});
    screen.mainWidth = 1920, screen.mainHeight = 1080, screen.dpi = 96;
    const DeviceInfoEditor info;
    EXPECT_EQ(info.GraphicsApiName() + info.GraphicsApiVersion() + info.GraphicsApiFeatureLevel(),
              "direct_3d11.0level 11.1");
    // A charge of 0.5 is 50 percent, and a full battery counts as charging.
    EXPECT_EQ(info.DeviceBatteryLevelPercentage(), 50);
    EXPECT_EQ(info.DeviceBatteryChargingStatus(), BatteryChargingStatus::Charging);
    EXPECT_EQ(info.CPUManufacturerName(), "Maker");
    // Pixels divided by dots per inch: 1920 / 96 = 20 and 1080 / 96 = 11.25.
    EXPECT_EQ(info.MainDisplayPhysicalSize(), (Size{20, 11.25}));
    const auto controllers = info.DeviceControllerInfos();
    // The mouse is present and touch is not, so the mouse and the joystick make two, with the
    // joystick last.
    ASSERT_EQ(controllers.size(), 2u);
    EXPECT_EQ(controllers[1].DeviceControllerName, "Pad");

    const std::int64_t used = info.MemoryUtilizationInfo().SystemUsedMemory;
    // This is a real reading of the machine that runs the test, so it can only be held between
    // bounds.
    EXPECT_TRUE(used > 0 && used < device.MemoryMB()) << used;
    // A counter that was not asked for stays 0.
    EXPECT_EQ(info.GetMemoryUtilizationInfo(MemoryUtilizationCounters::TotalUsedMemory).SystemUsedMemory, 0);
    // The readings belong to the engine's global device, so what was set above would otherwise be
    // seen by later tests.
    for (auto* reading : {&device.HasMouse, &device.HasTouch}) reading->Reset();
    device.Graphics.Reset();
    device.Battery.Reset();
    device.Processor.Reset();
    device.Joysticks.Reset();
    screen = {};
}

}    // namespace
}    // namespace Vantor::Core::Platform
