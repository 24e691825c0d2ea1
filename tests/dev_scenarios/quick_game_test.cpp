#include "dev_scenarios/QuickGame.h"

#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/storage/files.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/startup/Views.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/temporary_directory.h"

using namespace dev_scenarios;

namespace {

struct QuickGameTest : testing::Test {
    QuickGameTest() {
        engine::clock.TakeInHand();
        engine::camera.FitScreen({1280, 720});
        engine::files::SetDataDirectory(folder.Path());
        engine::SetViewFolders({"assets/views", "tests/views"});
        RegisterViews();
    }
    ~QuickGameTest() override {
        Tessaro::Logger::SetLogger(nullptr);
        engine::scenes.Clear();
        engine::input.Reset();
        engine::SetViewFolders({"assets/views"});
        engine::files::SetDataDirectory("");
        engine::clock.Release();
    }
    const tests::TemporaryDirectory folder;
};

TEST_F(QuickGameTest, AGameIsWonWithNothingButAFinger) {
    QuickGameOptions options;
    options.own.deal.hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51};    // three runs and a group
    options.own.deal.indicator = 60;
    QuickGame game(options);
    EXPECT_EQ(game.Play(1).size(), 1u);
    EXPECT_EQ(std::to_string(game.Get<Tessaro::ActiveGameModel>()->LastWinnerUid), game.Get<Tessaro::UserModel>()->UserId);
}

}  // namespace
