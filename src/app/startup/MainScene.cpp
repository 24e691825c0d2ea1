#include "app/startup/MainScene.h"

#include "app/startup/MainStarter.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "shell/events/TimerManager.h"
#include "shell/screens/ViewGenerator.h"

namespace Tessaro {

void LoadMainScene(std::function<void(MasterServiceLocator&)> registerFirst) {
    engine::scenes.Register("Main", [registerFirst = std::move(registerFirst)] {
        const std::shared_ptr<engine::Node> scene = engine::LoadLooseView("MainScene");
        auto* starter = scene->Add<MainStarter>();    // not in the file, which can be looked at like any other
        starter->registerFirst = registerFirst;
        starter->viewGenerator = scene->Get<ViewGenerator>();
        starter->timerManager = scene->Get<TimerManager>();
        scene->Enter(nullptr);
    });
    engine::scenes.Load("Main");
}

}    // namespace Tessaro
