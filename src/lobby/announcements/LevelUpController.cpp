/*
 * Loads the level-up popup, then plays its sound, fills it from LevelUpModel and reports the model
 * to tracking. The model is read only once the view has loaded, so it must hold the new level by
 * then.
 */
#include "lobby/announcements/LevelUpController.h"

#include "analytics/game/IThirdPartyTrackService.h"
#include "lobby/models/LevelUpModel.h"
#include "shell/audio/IAudioController.h"

namespace Tessaro {

LevelUpController::LevelUpController(IServiceLocator& locator, IContext* context)
    : DisposableBaseController(locator, context)
    , _levelUpModel(locator.Require<LevelUpModel>())
    , _audioController(locator.Require<IAudioController>())
    , _thirdPartyTrackService(locator.Require<IThirdPartyTrackService>()) {}

engine::Task<> LevelUpController::LoadView() { return LoadInto(_levelUpView, ViewName::LevelUp, ViewLayer::Top, this); }

void LevelUpController::OnViewLoaded() {
    _audioController->PlaySfx(AudioClipType::LevelUp);
    // This overload also makes the view visible.
    _levelUpView->Show(_levelUpModel->Level, _levelUpModel->Prize);
    _thirdPartyTrackService->TrackLevelUp(*_levelUpModel);
}

}    // namespace Tessaro
