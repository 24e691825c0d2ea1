#include "tests/benchmarks/menu_screens.h"

namespace benchmarks {
namespace {

struct ToHome {
    static void Approach(MenuClient& client) { client.Game().SignIn(); }    // returns as the switch to the menu begins
    static void Open(MenuClient&) {}
    static void ComeToRest(MenuClient& client) { client.Game().ClosePopups(); }
};

const Figure homeFigures[] = {
    {"open-home", 3, LongestFrameOfOpening<ToHome>, WholeFrames<AtRest<ToHome>>},
    {"frame-whole-home", 1.1, WholeFrames<AtRest<ToHome>>, SameFrameWithSdl<AtRest<ToHome>>},
};

}    // namespace
}    // namespace benchmarks
