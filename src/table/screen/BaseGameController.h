#pragma once
#include "engine/motion/tween.h"
#include "shell/screens/BaseController.h"
#include "shell/screens/IPartOfScreen.h"
#include "table/model/ActiveGameModel.h"
#include "table/screen/IBasicGame.h"

namespace Tessaro {

struct FeedbackModel;
struct IRequestService;
struct IThirdPartyTrackService;
struct ITrackService;
struct ITransitionManager;
class InfoBarModel;
class IRemoteLayer;
class StoreData;
class UserModel;

// What the screens of all tables share: the menu, what the info bar says of the players, and how the table ends.
class BaseGameController : public BaseController, public IPartOfScreen, public virtual IGameListener {
public:
    BaseGameController(IServiceLocator& locator, IContext* context);

    void OnFeedbackPressed(engine::Bytes screenshotBytes) override;
    void OnSettingsPressed() override;
    void OnBuyPressed() override;
    bool ClosePanel() override;    // the menu

protected:
    void OnViewLoaded() override;
    virtual void OnGameEnd();
    virtual void OnGamePlaying() {}
    virtual void OnForcedReconnect(const std::string& reason);
    virtual void OnReturnToRoom();
    void LeaveTable();
    virtual engine::Ref<IInGameMenuView> Menu() const = 0;

    void AddInfo(const char* key, const TablePlayerPtr& player);    // nothing without a player

    const std::shared_ptr<FeedbackModel> _feedbackModel;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<InfoBarModel> _infoBarModel;
    const engine::Ref<ITransitionManager> _transitionManager;    // which owns the context, and so this
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IThirdPartyTrackService> _thirdPartyTrackService;
    const std::shared_ptr<Tessaro::StoreData> StoreData;
    const std::shared_ptr<IRequestService> RequestService;
    const std::shared_ptr<IRemoteLayer> _remoteLayer;

private:
    const bool _hasStore;    // on this device
    engine::DelayedCall _unansweredLeave;
};

}    // namespace Tessaro
