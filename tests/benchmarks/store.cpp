#include "tests/benchmarks/menu_screens.h"

namespace benchmarks {
namespace {

struct ToStore : FromHome {
    static void Open(MenuClient& client) { client.Press("HudView/SafeArea/Store"); }
};

const Figure storeFigures[] = {
    {"open-store", 3, LongestFrameOfOpening<ToStore>, WholeFrames<AtRest<ToStore>>},
};

}    // namespace
}    // namespace benchmarks
