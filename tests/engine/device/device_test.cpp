#include "engine/device/device.h"

#include <gtest/gtest.h>

#include "engine/device/device_settings.h"
#include "engine/device/program.h"
#include "engine/device/screen.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

using namespace engine;

namespace {

TEST(Device, ReadsTheMachineUntilAValueIsSet) {
    Device device;
    EXPECT_TRUE(device.OperatingSystem().starts_with("Linux ")) << device.OperatingSystem();
    EXPECT_GT(device.ProcessorCount(), 0);
    EXPECT_GT(device.MemoryMB(), 100);
    EXPECT_GT(device.MemoryBytes("System Used Memory"), 1'000'000);
    EXPECT_EQ(device.MemoryBytes("Moon Used Memory"), 0);

    const std::string model = device.Model();
    device.Model.Set("X1");
    EXPECT_EQ(device.Model(), "X1");
    device.Model.Reset();
    EXPECT_EQ(device.Model(), model);
}

TEST(Device, IsAnotherMachineAsTheCommandLineSays) {
    for (const char* setting :
         {"Model=Pixel 7", "BatteryLevel=0.25", "BatteryState=charging", "Joysticks=A, B", "SafeMargins=90 21 80 0"})
        SetDeviceValue(setting);
    EXPECT_EQ(device.Model(), "Pixel 7");
    EXPECT_EQ(device.Battery().level, 0.25f);
    EXPECT_EQ(device.Battery().state, BatteryState::Charging);
    EXPECT_EQ(device.Joysticks().size(), 2u);
    EXPECT_EQ(screen.SafeArea(),
              (Rect{90, 21, static_cast<float>(screen.width - 170), static_cast<float>(screen.height - 21)}));
    for (const char* setting : {"Model", "Colour=red", "MemoryMB=much", "=1"})
        EXPECT_THROW(SetDeviceValue(setting), std::invalid_argument) << setting;
    device.Model.Reset();
    device.Battery.Reset();
    device.Joysticks.Reset();
    screen = {};
}

TEST(Device, ReadsTheBatteryOfTheMachineAndNotOfItsMouse) {
    const tests::TemporaryDirectory supplies;
    const auto add = [&](const std::string& name, const std::vector<std::pair<std::string, std::string>>& values) {
        files::CreateDirectory(supplies / name);
        for (const auto& [key, value] : values) files::WriteText(supplies / name + "/" + key, value + "\n");
    };
    add("AC", {{"type", "Mains"}});
    EXPECT_EQ(ReadBattery(supplies.Path()).level, -1);
    add("A-mouse", {{"type", "Battery"}, {"scope", "Device"}, {"capacity", "20"}});
    add("BAT0", {{"type", "Battery"}, {"capacity", "85"}, {"status", "Not charging"}});
    EXPECT_FLOAT_EQ(ReadBattery(supplies.Path()).level, 0.85f);
    EXPECT_EQ(ReadBattery(supplies.Path()).state, BatteryState::NotCharging);
}

TEST(RunProgram, ReadsBothOutputsSideBySideWithoutAShell) {
    // Each output is more than a pipe holds.
    const ProgramResult result =
        RunProgram("sh", {"-c", "head -c 200000 /dev/zero >&2; head -c 200000 /dev/zero; exit 3"});
    EXPECT_EQ(result.exitCode, 3);
    EXPECT_EQ(result.output.size(), 200'000u);
    EXPECT_EQ(result.errors.size(), 200'000u);
    EXPECT_EQ(RunProgram("echo", {"$HOME; `ls`", "a  b"}).output, "$HOME; `ls` a  b\n");
    EXPECT_EQ(RunProgram("sh", {"-c", "kill -9 $$"}).exitCode, 128 + 9);
    EXPECT_THROW(RunProgram("no-such-program", {}), std::system_error);
}

}    // namespace
