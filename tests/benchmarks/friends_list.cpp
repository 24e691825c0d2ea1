#include "app/startup/Views.h"
#include "dev_scenarios/samples/FriendsSamples.h"
#include "engine/frame.h"
#include "engine/render/surface.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/ui/canvas.h"
#include "social/friends/FriendsView.h"
#include "tests/benchmarks/figure.h"

namespace {

// Frames without their drawing, which is the same for any length and would hide the difference. The list goes to and
// fro as quickly as in a fling, a long one in its middle.
template <int Rows> void ScrollFriends(benchmark::State& state) {
    constexpr float rowsInSight = 5.5f, rowsPerFrame = 0.4f, scrollableRows = Rows - rowsInSight;
    constexpr int framesOneWay = 32;
    engine::OpenPicture(1920, 1080);    // sets the size of the screen
    engine::CloseSurface();
    RegisterViews();
    engine::Node& screen = *engine::Node::Make("Screen");
    screen.Add<engine::Canvas>();
    engine::Node& view = *engine::LoadView("FriendsView", &screen);
    view.Get<Tessaro::FriendsView>()->RetrieveDataAndUpdate(Tessaro::SampleFriends(Rows));
    auto& list = *view.GetInChildren<engine::ListView>();

    int frame = 0;
    const auto step = [&] {
        const int fromMiddle = std::abs(frame++ % (2 * framesOneWay) - framesOneWay) - framesOneWay / 2;
        list.SetVerticalPosition(0.5f + fromMiddle * rowsPerFrame / scrollableRows);
        engine::StepFrame(1. / 60);
    };
    step();
    const int first = list.FirstItem();
    while (frame < framesOneWay) step();
    if (list.FirstItem() == first) state.SkipWithError("the list stands still");
    while (state.KeepRunningBatch(2 * framesOneWay))
        for (int i = 0; i < 2 * framesOneWay; ++i) step();
    engine::scenes.Clear();
}

const benchmarks::Figure scrollLongList{"scroll-long-list", 1.2, ScrollFriends<5000>, ScrollFriends<20>};

}    // namespace
