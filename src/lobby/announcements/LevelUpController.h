/*
 * Ties the level-up view to its model, sound and tracking, with the claim button and the back key
 * ending in the same close.
 */
#pragma once
#include "lobby/LobbyScreens.h"
#include "lobby/announcements/ILevelUpView.h"
#include "shell/screens/DisposableBaseController.h"

namespace Tessaro {

// Forward declarations are enough, as this header only holds shared pointers to these types.
struct IAudioController;
struct IThirdPartyTrackService;
struct LevelUpModel;

// Congratulates on a new level. The game server has credited the prize already.
class LevelUpController : public DisposableBaseController,
                          public ILevelUpController,
                          public ILevelUpListener,
                          public IBackButtonClickable {
public:
    LevelUpController(IServiceLocator& locator, IContext* context);

    // No request goes out here; claiming just closes the popup.
    void OnClaim() override { Context->Close<ILevelUpController>(); }
    void OnAndroidBack() override { OnClaim(); }
    bool ComesUnasked() const override { return true; }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;

private:
    const std::shared_ptr<LevelUpModel> _levelUpModel;
    const std::shared_ptr<IAudioController> _audioController;
    const std::shared_ptr<IThirdPartyTrackService> _thirdPartyTrackService;
    // Set by LoadView, so it must not be used before OnViewLoaded.
    engine::Ref<ILevelUpView> _levelUpView;
};

}    // namespace Tessaro
