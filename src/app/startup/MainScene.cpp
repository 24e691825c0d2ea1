#include "app/startup/MainScene.h"

#include <stdexcept>

#include "app/startup/MainStarter.h"
#include "engine/base/errors.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "shell/events/TimerManager.h"
#include "shell/screens/ViewGenerator.h"

namespace Tessaro {

void StartClient(std::function<void(MasterServiceLocator&)> registerFirst) {
    engine::scenes.Register("MainScene", [registerFirst = std::move(registerFirst)] {
        const std::shared_ptr<engine::Node> scene = engine::LoadLooseView("MainScene");
        auto* starter = scene->Add<MainStarter>();    // added by code, so that the view file can be shown by itself
        starter->registerFirst = registerFirst;
        starter->viewGenerator = scene->Get<ViewGenerator>();
        starter->timerManager = scene->Get<TimerManager>();
        scene->Enter(nullptr);
    });
    engine::scenes.Load("MainScene");
    engine::StepFrame(0);
    if (const std::exception_ptr failure = engine::scenes.First<MainStarter>()->Failure())
        throw std::runtime_error("the client failed to start: " + engine::Describe(failure).message);
}

}    // namespace Tessaro
