#pragma once
#include <gmock/gmock.h>

#include "app/startup/Views.h"
#include "dev_scenarios/QuickGame.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/storage/files.h"
#include "shell/logging/Logger.h"
#include "tests/support/temporary_directory.h"

namespace tests {

// A machine for the whole client: a screen without a window, a clock in hand and a folder for its files.
struct WholeClientFixture : testing::Test {
    WholeClientFixture() {
        engine::clock.TakeInHand();
        engine::camera.FitScreen({1280, 720});
        engine::files::SetDataDirectory(folder.Path());
        engine::SetViewFolders({"assets/views", "tests/views"});
        RegisterViews();
    }
    ~WholeClientFixture() override {
        EndClient();
        engine::SetViewFolders({"assets/views"});
        engine::files::SetDataDirectory("");
        engine::clock.Release();
    }
    static void EndClient() {    // another one can start then
        Tessaro::Logger::SetLogger(nullptr);
        engine::scenes.Clear();
        engine::input.Reset();
    }
    const TemporaryDirectory folder;
};

}    // namespace tests
