/*
 * Declares the view of the terms popup, with one panel for the terms and one for the policy.
 */
#pragma once
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "web_api/terms/ILegalPopupView.h"

namespace Tessaro {

class LegalPopupView : public BaseView, public ILegalPopupView {
public:
    void SetMessage(const std::string& title, const std::string& message) override;
    void SetTosAndPpLinks(const std::string& tosLink, const std::string& ppLink) override;
    void ActivateCorvanePp() override;

    void Describe(engine::Fields& fields) override;

private:
    // Describe links these to the scene under the same names, so rename them in both places.
    engine::Ref<engine::Node> legalPanel, corvanePpPanel;
    engine::Ref<engine::Text> titleText, messageText;
};

}    // namespace Tessaro
