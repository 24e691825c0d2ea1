#include <stdexcept>

#include "engine/scene/scenes.h"
#include "store/wheel/SuperWheelView.h"
#include "tests/benchmarks/menu_screens.h"

namespace benchmarks {
namespace {

struct ToWheel : FromHome {
    static void Approach(MenuClient& client) {
        client.Game().World().Kit().Assign("fortune_wheel_experiment", {.variables = {{"IsActive", "true"}}});
        FromHome::Approach(client);
    }
    static void Open(MenuClient& client) { client.Press("FortuneWheelButton/SafeArea/Free"); }
};

// A bought super wheel with its lightning. It spins again whenever it has come to rest.
class SpinningWheel : public AtRest<ToWheel> {
public:
    SpinningWheel() {
        for (int press = 0; press < 2; ++press) {    // the first one brings it to the middle
            Press("Super0/Page/SuperWheel/Middle");
            Pass(SecondsToOpen);
        }
        for (const auto& top : engine::scenes.TopNodes())
            for (auto* wheel : top->GetAllInChildren<Tessaro::SuperWheelView>())
                if (wheel->State() == Tessaro::WheelState::SpinAvailable) _wheel = wheel;
        if (!_wheel) throw std::logic_error("no spin was bought");
        // After these the reference is recorded, with the lightning at its largest.
        constexpr int framesToGetGoing = 60;
        for (int frame = 0; frame < framesToGetGoing; ++frame) Step();
    }
    void Step() {
        if (_wheel->State() != Tessaro::WheelState::Spinning) {
            _wheel->FillClaimableView(Tessaro::Wheel::CreateDummy()->Slots, {}, /*isDoublePrized=*/false, {});
            _wheel->StartSpinning(0);
        }
        MenuClient::Step();
    }

private:
    engine::Ref<Tessaro::SuperWheelView> _wheel;
};

const Figure wheelFigures[] = {
    {"open-wheel", 3, LongestFrameOfOpening<ToWheel>, WholeFrames<AtRest<ToWheel>>},
    {"frame-whole-wheel", 1.1, WholeFrames<SpinningWheel>, SameFrameWithSdl<SpinningWheel, RecordedFrame::Pieces::All>},
};

}    // namespace
}    // namespace benchmarks
