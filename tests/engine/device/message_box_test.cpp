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
TEST(MessageBox, EndsWithItsProgramOnCtrlCAndKill) {
    for (const int signal : {SIGINT, SIGTERM}) {
        std::atomic<bool> isGone = false;
        const tests::Peer display([&](tests::PeerConnection& box) {
            box.WaitForEnd();
            isGone = true;
        });
        const pid_t program = ::fork();
        if (program == 0) {
            ::unsetenv("SDL_VIDEODRIVER");
            ::unsetenv("WAYLAND_DISPLAY");
            ::setenv("DISPLAY", ("127.0.0.1:" + std::to_string(display.Port() - 6000)).c_str(), true);
            SDL_InitSubSystem(SDL_INIT_EVENTS);
            ShowMessageBox("Okey", "Nobody reads this.");
            ::_exit(0);
        }
        EXPECT_TRUE(tests::WaitUntil([&] { return display.Connections() > 0; }));
        ::kill(program, signal);
        int status = 0;
        EXPECT_TRUE(tests::WaitUntil([&] { return ::waitpid(program, &status, WNOHANG) == program; }));
        EXPECT_TRUE(WIFSIGNALED(status)) << status;
        EXPECT_TRUE(tests::WaitUntil([&] { return isGone.load(); }));
    }
}

}    // namespace
