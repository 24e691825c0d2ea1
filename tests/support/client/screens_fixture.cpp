/*
 * Builds just enough surroundings for a controller to open its views: a stage with four layers,
 * and a locator with the screen services. The constructor loads the stage first, because two of
 * the services are components on it, and then registers the others. The destructor disposes of the
 * locator before it drops posted work.
 */
#include "tests/support/client/screens_fixture.h"

#include "analytics/game/LocalTrackingService.h"
#include "app/Register.h"
#include "app/startup/Views.h"
#include "engine/async/main_thread.h"
#include "shell/events/ApplicationEventHandler.h"
#include "shell/screens/AutoDisplayService.h"
#include "shell/screens/LoadingController.h"
#include "shell/screens/ThemeModel.h"
#include "shell/screens/TransitionController.h"
#include "shell/screens/ViewGenerator.h"

namespace tests {

using namespace Tessaro;

// An aliasing shared_ptr with an empty owner: it points to the component but never deletes it,
// since the scene does that. It doesn't keep the component alive either, so it must not be used
// once the stage is gone.
template <class T> static std::shared_ptr<T> OwnedByScene(T* component) { return {std::shared_ptr<void>(), component}; }

ScreensTest::ScreensTest() : locator(std::make_shared<ContextServiceLocator>(ContextInitializerType::Master, master)) {
    RegisterViews();
    stage = &Load(R"(
        <node name="Stage">
            <ViewGenerator bottomTransform="Bottom" middleTransform="Middle" topTransform="Top"
                gameLayoutTransform="Table"/>
            <node name="Bottom"><Canvas layer="UI"/></node>
            <node name="Middle"><Canvas layer="MiddleUI"/></node>
            <node name="Top"><Canvas layer="TopUI"/></node>
            <node name="Table"/>
        </node>)");
    stage->Add<ApplicationEventHandler>();
    locator->Add<IApplicationEventHandler>(OwnedByScene(stage->Get<ApplicationEventHandler>()));
    locator->Add<IViewGenerator>(OwnedByScene(stage->Get<ViewGenerator>()));
    Register<ThemeModel>(*locator);
    Register<LocalTrackingService, ILocalTrackingService>(*locator);
    Register<LoadingController, ILoadingController>(*locator, *locator);
    Register<TransitionController, ITransitionController>(*locator, *locator);
    Register<AutoDisplayService, IAutoDisplayViewService>(*locator, *locator);
}

ScreensTest::~ScreensTest() {
    // Runs before the base class is torn down, so services can still reach the stage while they
    // are disposed of. Posted work is dropped afterwards, which also catches what the disposal
    // itself has posted.
    locator->Dispose();
    engine::mainThread.DropPosted();    // views that nobody waits for any more
}

}    // namespace tests
