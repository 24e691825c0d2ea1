#include <gmock/gmock.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>

namespace {

// Ends the program when a test never does. `./test` then names it, and runs those behind it.
class PatienceLimit : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { alarm(300); }
    void OnTestEnd(const testing::TestInfo&) override { alarm(0); }
};

}    // namespace

int main(int count, char** arguments) {
    // No test has a window or a loudspeaker, and with a display but no session the bus library that SDL asks for leaks.
    unsetenv("DISPLAY");
    setenv("SDL_VIDEODRIVER", "dummy", true);
    setenv("SDL_AUDIODRIVER", "dummy", true);
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);    // a crash would take along what is not written yet
    testing::InitGoogleMock(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new PatienceLimit);
    return RUN_ALL_TESTS();
}
