#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/base/console.h"
#include "engine/frame.h"
#include "engine/render/surface.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/ui/view_samples.h"
#include "shell/startup/Views.h"

using namespace engine;

namespace {

class EveryView : public testing::Test {
protected:
    EveryView() {
        RegisterViews();
        SetViewFolders({"assets/views", "tests/views"});
    }
    ~EveryView() override { scenes.Clear(); }
};

// Under a hidden node, so that no hook runs: this is about the files.
TEST_F(EveryView, CanBeLoadedAndCopied) {
    const Ref<Node> hidden = Node::Make("Hidden");
    hidden->SetActive(false);
    for (const std::string& view : AllViews()) try {
        LoadView(view, hidden.Get())->Copy(hidden.Get());
    } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
}

TEST_F(EveryView, ShowsItsSampleWithoutAComplaint) {
    engine::clock.TakeInHand();
    OpenPicture(640, 360);
    std::string view;
    const Subscription onLine = console.Written.Subscribe([&](const ConsoleLine& line) { ADD_FAILURE() << view << ": " << line.text; });
    for (const std::string& each : AllViews()) {
        view = each;
        viewSamples.Open(view);
        for (int i = 0; i < 3; ++i) StepFrame(0.5);
        scenes.Clear();
    }
    CloseSurface();
    engine::clock.Release();
}

}  // namespace
