#pragma once
#include <memory>

#include "engine/base/event.h"
#include "shell/screens/ILocalizationController.h"

namespace Tessaro {

class SettingsModel;

// Makes all texts follow the language of the settings, which is the first one at every start.
class LocalizationController : public ILocalizationController {
public:
    explicit LocalizationController(IServiceLocator& locator);
    void Dispose() override { _onLanguageChanged.Cancel(); }

private:
    void OnLanguageChanged();

    const std::shared_ptr<SettingsModel> _settingsModel;
    engine::Subscription _onLanguageChanged;
};

}    // namespace Tessaro
