#include "engine/device/device.h"

#include <gtest/gtest.h>

#include "engine/device/program.h"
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

}  // namespace
