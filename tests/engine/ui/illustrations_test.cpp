#include <gtest/gtest.h>

#include <fstream>

#include "engine/assets/assets.h"
#include "engine/base/clock.h"
#include "engine/device/screen.h"
#include "engine/frame.h"
#include "engine/register.h"
#include "engine/render/surface.h"
#include "engine/render/target.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "tests/support/temporary_directory.h"
#include "tests/support/wait.h"

namespace engine {
namespace {

// Notes which raster the last frame drew, and draws nothing.
struct RasterWatcher : Target {
    Vec2 Size() const override { return {400, 240}; }
    void Clear() override { drawn = nullptr; }
    void Triangles(const Raster* raster, std::span<const Vertex>, const Box&) override { drawn = raster; }
    std::unique_ptr<Raster> Read() override { return nullptr; }
    const Raster* drawn = nullptr;
};

class Illustrations : public testing::Test {
protected:
    Illustrations() {
        clock.TakeInHand();
        RegisterEngine(components);
        std::ofstream(_folder / "Cloth.xml")
            << "<node name='Cloth'><Rectangle fill='Both'/><Image sprite='table/surface'/></node>";
        std::ofstream(_folder / "Plain.xml") << "<node name='Plain'/>";
        SetViewFolders({_folder.Path()});
        auto target = std::make_unique<RasterWatcher>();
        watcher = target.get();
        OpenSurface(std::move(target));
        canvas->Add<Canvas>();
    }
    ~Illustrations() override {
        scenes.Clear();
        PassUntilForgotten();
        CloseSurface();
        SetViewFolders({"assets/views"});
        screen = {};
        clock.Release();
    }
    Ref<Node> Open(const char* view) {
        const auto loading = Instantiate({view}, canvas.Get());
        EXPECT_TRUE(tests::WaitUntil([&] { return loading.IsDone(); }, [] { StepFrame(0); }));
        return loading.Result();
    }
    static void PassUntilForgotten() {
        for (int frame = 0; frame < 2 * ForgottenFrames; ++frame) StepFrame(0);
    }

    RasterWatcher* watcher = nullptr;
    const Ref<Node> canvas = Node::Make("Canvas");

private:
    tests::TemporaryDirectory _folder;
};

TEST_F(Illustrations, AreReadyInTheirSizeWhenTheirViewArrives) {
    const auto first = Instantiate({"Cloth"}, canvas.Get());
    Open("Plain");
    ASSERT_TRUE(first.IsDone()) << "a later view doesn't overtake it";
    ASSERT_TRUE(watcher->drawn);
    EXPECT_EQ(watcher->drawn->width, 400);
    EXPECT_EQ(watcher->drawn->height, 240);
}

TEST_F(Illustrations, AreNeverRasterisedWithinAFrame) {
    const Ref<Node> view = Open("Cloth");
    view->Get<Image>()->SetSprite(GetSprite("menu/backdrop_lobby"));
    StepFrame(0);
    EXPECT_FALSE(watcher->drawn);
    ASSERT_TRUE(tests::WaitUntil([&] { return watcher->drawn != nullptr; }, [] { StepFrame(0); }));

    view->SetLocalScale({1.5f, 1.5f, 1});
    StepFrame(0);
    EXPECT_EQ(watcher->drawn->width, 400) << "the old size serves meanwhile";
    EXPECT_TRUE(tests::WaitUntil([&] { return watcher->drawn->width == 600; }, [] { StepFrame(0); }));
}

TEST_F(Illustrations, StayWithAHiddenViewAndGoWithADestroyedOne) {
    const Ref<Node> view = Open("Cloth");
    // What a graphics card keeps ends with its raster.
    const std::weak_ptr<Raster::Copy> copy = watcher->drawn->copy = std::make_shared<Raster::Copy>();
    view->SetActive(false);
    PassUntilForgotten();
    EXPECT_FALSE(copy.expired());
    view->Destroy();
    PassUntilForgotten();
    EXPECT_TRUE(copy.expired());
}

}    // namespace
}    // namespace engine
