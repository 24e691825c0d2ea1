/*
 * Builds one line from the SDK and engine versions at start, writes it to the console and shows it
 * in the Text of its own node, which therefore has to carry one.
 */
#include "dev_scenarios/ads_menu/PeloraUIVersionLabel.h"

#include "dev_scenarios/ads_menu/Commons.h"
#include "engine/base/console.h"
#include "engine/base/format.h"
#include "engine/device/device.h"
#include "engine/scene/node.h"
#include "engine/ui/text.h"

namespace Vantor::Ads::Engine::DebugMenu {

void PeloraUIVersionLabel::OnStart() {
    PeloraManager::Instance();    // in test mode this initialises the scene's manager
    const std::string versions =
        engine::Format("PELORA {0} Built with engine {1}", AdsRunner::SDKVersion, engine::device.engineVersion);
    engine::console.Plain(versions);
    GetNode().Get<engine::Text>()->SetText(versions);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
