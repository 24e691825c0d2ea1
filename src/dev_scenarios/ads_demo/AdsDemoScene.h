#pragma once
#include "engine/scene/component.h"
#include "standin/ads/ads_sdk.h"

namespace dev_scenarios {

// The ads engine without the game: the stand-in SDK, a manager, the demo that starts it, and the open debug menu.
class AdsDemoScene : public engine::Component {
public:
    static AdsDemoScene& Open();    // in an empty scene

    standin::AdsSdk sdk{{.hasPrestitial = true}};
};

}    // namespace dev_scenarios
