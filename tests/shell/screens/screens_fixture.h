#pragma once
#include <gtest/gtest.h>

#include <fstream>

#include "analytics/game/LocalTrackingService.h"
#include "app/startup/Views.h"
#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "shell/contexts/ContextType.h"
#include "shell/events/ApplicationEventHandler.h"
#include "shell/locator/ServiceLocator.h"
#include "shell/screens/AutoDisplayService.h"
#include "shell/screens/LoadingController.h"
#include "shell/screens/ThemeModel.h"
#include "shell/screens/TransitionController.h"
#include "shell/screens/ViewGenerator.h"
#include "tests/support/temporary_directory.h"

namespace tests {

// What controllers need to show their views without a window: the layers, and the services of all screens. Views that
// the test writes go before those of the game.
class ScreensTest : public testing::Test {
protected:
    ScreensTest() {
        engine::clock.TakeInHand();
        engine::camera.FitScreen({1920, 1080});
        engine::SetViewFolders({_folder.Path(), "assets/views"});
        RegisterViews();
        Write("Stage", R"(
            <node name="Stage">
                <ViewGenerator bottomTransform="Bottom" middleTransform="Middle" topTransform="Top" gameLayoutTransform="Table"/>
                <node name="Bottom"><Canvas layer="UI"/></node>
                <node name="Middle"><Canvas layer="MiddleUI"/></node>
                <node name="Top"><Canvas layer="TopUI"/></node>
                <node name="Table"/>
            </node>)");
        stage = engine::LoadView("Stage");
        stage->Add<Tessaro::ApplicationEventHandler>();
        locator->Add<Tessaro::IApplicationEventHandler>(InScene<Tessaro::ApplicationEventHandler>());
        locator->Add<Tessaro::IViewGenerator>(InScene<Tessaro::ViewGenerator>());
        locator->Add<Tessaro::ThemeModel>(std::make_shared<Tessaro::ThemeModel>());
        locator->Add<Tessaro::ILocalTrackingService>(std::make_shared<Tessaro::LocalTrackingService>());
        locator->Add<Tessaro::ILoadingController>(std::make_shared<Tessaro::LoadingController>(*locator));
        locator->Add<Tessaro::ITransitionController>(std::make_shared<Tessaro::TransitionController>(*locator));
        locator->Add<Tessaro::IAutoDisplayViewService>(std::make_shared<Tessaro::AutoDisplayService>(*locator));
    }
    ~ScreensTest() override {
        locator->Dispose();
        engine::mainThread.DropPosted();    // views that nobody waits for any more
        engine::scenes.Clear();
        engine::input.Reset();
        engine::SetViewFolders({"assets/views"});
        engine::clock.Release();
    }

    void Write(const std::string& view, const std::string& text) { std::ofstream(_folder / (view + ".xml")) << text; }
    static void Pass(double seconds) {
        for (double left = seconds; left > -0.01; left -= 0.1) engine::StepFrame(0.1);
    }
    static void Click(const char* node) {
        engine::input.Click(node);
        Pass(0.3);
    }
    engine::Node* On(const char* layer, const char* view) const { return stage->Child(layer)->Child(view); }

    engine::Ref<engine::Node> stage;

private:
    template <class T> std::shared_ptr<T> InScene() const {    // a component of the scene, which owns it
        return {std::shared_ptr<void>(), stage->Get<T>()};
    }

    TemporaryDirectory _folder;
    Meridane::ServiceLocating::DictionaryServiceLocator<Tessaro::ContextInitializerType> _master;

protected:
    const std::shared_ptr<Tessaro::IServiceLocator> locator =
        std::make_shared<Meridane::ServiceLocating::ContextBoundServiceLocator<Tessaro::ContextInitializerType>>(
            Tessaro::ContextInitializerType::Master, _master);
};

}    // namespace tests
