#include "engine/device/message_box.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstdlib>

#include "tests/support/peer.h"
#include "tests/support/wait.h"

using namespace engine;

namespace {

// The display takes the box and never answers, as while nobody closes it.
[[noreturn]] void EndProgramWithBox(int signal) {
    int port = 0, toProgram[2];
    if (::pipe(toProgram) != 0) ::_exit(2);
    const pid_t program = ::fork();    // before there is another thread, whose locks would never be free in it
    if (program == 0) {
        if (::read(toProgram[0], &port, sizeof port) != sizeof port) ::_exit(2);
        ::unsetenv("SDL_VIDEODRIVER");
        ::unsetenv("WAYLAND_DISPLAY");
        ::setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", true);    // else a bus may start, which asks the display, too
        ::setenv("DISPLAY", ("127.0.0.1:" + std::to_string(port - 6000)).c_str(), true);
        SDL_InitSubSystem(SDL_INIT_EVENTS);
        ShowMessageBox("Okey", "Nobody reads this.");
        ::_exit(0);
    }
    std::atomic<bool> isGone = false;
    const tests::Peer display([&](tests::PeerConnection& box) {
        box.WaitForEnd();
        isGone = true;
    });
    port = display.Port();
    EXPECT_EQ(::write(toProgram[1], &port, sizeof port), ssize_t(sizeof port));
    EXPECT_TRUE(tests::WaitUntil([&] { return display.Connections() > 0; }));
    ::kill(program, signal);
    int status = 0;
    EXPECT_TRUE(tests::WaitUntil([&] { return ::waitpid(program, &status, WNOHANG) == program; }));
    EXPECT_TRUE(WIFSIGNALED(status)) << status;
    EXPECT_TRUE(tests::WaitUntil([&] { return isGone.load(); }));
    std::fflush(stdout);
    ::_exit(testing::Test::HasFailure());
}

TEST(MessageBoxDeathTest, EndsWithItsProgramOnCtrlCAndKill) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    for (const int signal : {SIGINT, SIGTERM})
        EXPECT_EXIT(EndProgramWithBox(signal), testing::ExitedWithCode(0), "") << signal;
}

}    // namespace
