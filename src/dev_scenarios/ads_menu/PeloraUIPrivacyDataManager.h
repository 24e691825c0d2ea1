#pragma once
#include "engine/scene/fields.h"
#include "engine/ui/input_field.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Shows the player's consents as the SDK knows them, each time it is opened. Without an AdsRunner its fields are empty.
class PeloraUIPrivacyDataManager : public engine::Component {
public:
    void OnClose() { GetNode().SetActive(false); }
    void OnEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::InputField> isSubjectToGDPR, isGDPRConsent, isCCPAConsent;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
