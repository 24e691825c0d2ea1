/*
 * Copies three consent flags from the manager's privacy policy into text fields whenever the
 * component is enabled. The flow is one way: nothing here sends an edited field back.
 */
#include "dev_scenarios/ads_menu/PeloraUIPrivacyDataManager.h"

#include "dev_scenarios/ads_menu/Commons.h"
#include "engine/base/format.h"

namespace Vantor::Ads::Engine::DebugMenu {

void PeloraUIPrivacyDataManager::Describe(engine::Fields& fields) {
    fields.Link("isSubjectToGDPR", isSubjectToGDPR);
    fields.Link("isGDPRConsent", isGDPRConsent);
    fields.Link("isCCPAConsent", isCCPAConsent);
    fields.Operation("OnClose", this, &PeloraUIPrivacyDataManager::OnClose);
}

void PeloraUIPrivacyDataManager::OnEnabled() {
    const auto manager = PeloraManager::Instance();
    // Empty without a manager, and also when the manager returns no policy, so a blank field means
    // that no policy was available, not that consent was refused.
    const auto policy = manager ? manager->GetPrivacyPolicy() : std::nullopt;
    isCCPAConsent->SetText(policy ? engine::ValueText(policy->IsPlayerCCPAConsent()) : "");
    isSubjectToGDPR->SetText(policy ? engine::ValueText(policy->IsSubjectToGDPR()) : "");
    isGDPRConsent->SetText(policy ? engine::ValueText(policy->IsPlayerGDPRConsent()) : "");
}

}    // namespace Vantor::Ads::Engine::DebugMenu
