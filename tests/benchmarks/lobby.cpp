#include "tests/benchmarks/menu_screens.h"

namespace benchmarks {
namespace {

struct ToLobby : FromHome {
    static void Open(MenuClient& client) { client.Press("ClassicCard/Join"); }
};

// Nobody touches it, so there is next to nothing to draw.
const Figure lobbyFigure("frame-at-rest", 0.15, ShownFrames<AtRest<ToLobby>>, SameFrameWithSdl<AtRest<ToLobby>>);

}    // namespace
}    // namespace benchmarks
