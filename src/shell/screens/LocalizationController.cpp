/*
 * Passes the language code of the settings on to the engine's texts whenever the settings report a
 * change.
 */
#include "shell/screens/LocalizationController.h"

#include "engine/texts/texts.h"
#include "lobby/models/SettingsModel.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

LocalizationController::LocalizationController(IServiceLocator& locator)
    : _settingsModel(locator.Require<SettingsModel>())
    , _onLanguageChanged(_settingsModel->OnLanguageChanged.Subscribe([this] { OnLanguageChanged(); })) {
    // The subscription already exists here, so a change raised by this call reaches the texts too.
    // Languages must have at least one entry for front().
    _settingsModel->SetLanguageCode(Constants::Settings::Languages.front());
}

void LocalizationController::OnLanguageChanged() { engine::texts.SetLanguage(_settingsModel->LanguageCode()); }

}    // namespace Tessaro
