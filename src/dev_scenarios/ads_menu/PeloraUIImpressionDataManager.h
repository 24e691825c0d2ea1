#pragma once
#include <string>

#include "engine/scene/fields.h"
#include "engine/ui/input_field.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Shows the last impression of a banner or of a full-screen ad, with its revenue, each time it is opened.
class PeloraUIImpressionDataManager : public engine::Component {
public:
    static inline bool isBanner = false;

    void OnClose();
    void OnEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    using Input = engine::Ref<engine::InputField>;
    void ShowRevenue(const std::string& impressionId);

    engine::Ref<engine::Node> versionPanel;
    Input impressionIdInputField, slotNameInputField, slotTypeInputField, creativeTypeInputField, lineItemInputField,
        creativeIdInputField, providerIdInputField, networkInputField, attemptDateInputField, adGroupIdInputField,
        revenueInputField, currencyTypeInputField;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
