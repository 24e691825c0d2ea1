#pragma once
#include <optional>

#include "dev_scenarios/QuickGame.h"
#include "tests/benchmarks/whole_frame.h"

// The figures of the menu's screens. A Way says how a person gets to one:
//
//     struct ToStore : FromHome {
//         static void Open(MenuClient& client) { client.Press("HudView/SafeArea/Store"); }
//     };
//     {"open-store", 3, LongestFrameOfOpening<ToStore>, WholeFrames<AtRest<ToStore>>},
//     {"frame-whole-store", 1.1, WholeFrames<AtRest<ToStore>>, SameFrameWithSdl<AtRest<ToStore>>},
namespace benchmarks {

// The whole client on its login screen, in a calm world. Only Pass and Step move the clock.
class MenuClient {
public:
    MenuClient();
    ~MenuClient();

    dev_scenarios::QuickGame& Game() { return *_game; }
    void Press(const char* path);
    void Pass(double seconds);    // frames in which the servers answer, too
    void Step();                  // one frame; the servers answer in every 15th

private:
    std::optional<dev_scenarios::QuickGame> _game;
    int _frames = 0;
};

// What a Way does unless it says otherwise. Only Open is measured.
struct FromHome {
    static void Approach(MenuClient& client);
    static void ComeToRest(MenuClient&) {}
};

inline constexpr double SecondsToOpen = 3;

template <class Way> struct AtRest : MenuClient {
    AtRest() {
        Way::Approach(*this);
        Way::Open(*this);
        Pass(SecondsToOpen);
        Way::ComeToRest(*this);
    }
};

using Move = void (*)(MenuClient&);
void MeasureLongestFrame(benchmark::State& state, Move approach, Move open);

// In the main thread's own time, drawing included: what the pool rasterises meanwhile holds no frame up.
template <class Way> void LongestFrameOfOpening(benchmark::State& state) {
    MeasureLongestFrame(state, Way::Approach, Way::Open);
}

}    // namespace benchmarks
