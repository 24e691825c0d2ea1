/*
 * Builds the ads demo from two nodes and a loaded view, and returns the component that owns the
 * SDK. One node carries that component, the demo and the canvas, the other the manager. The debug
 * menu is loaded beneath the first node and opened at once.
 */
#include "dev_scenarios/ads_demo/AdsDemoScene.h"

#include "dev_scenarios/ads_demo/TestDemo.h"
#include "dev_scenarios/ads_menu/PeloraUIManager.h"
#include "engine/assets/deployment.h"
#include "engine/scene/view_file.h"
#include "engine/ui/canvas.h"

namespace dev_scenarios {

AdsDemoScene& AdsDemoScene::Open() {
    using namespace Vantor::Ads::Engine::DebugMenu;
    const engine::Ref<engine::Node> node = engine::Node::Make("AdsDemo");
    AdsDemoScene& scene = *node->Add<AdsDemoScene>();    // first: the manager binds the SDK when it is created
    engine::Node::Make("PeloraManager")->Add<PeloraManager>()->SetAppID(engine::DeploymentValue("AdsAppId"));
    node->Add<TestDemo>();
    node->Add<engine::Canvas>();
    engine::LoadView("AdsDebugMenu", node.Get())->Get<PeloraUIManager>()->ShowMenu();
    return scene;
}

}    // namespace dev_scenarios
