/*
 * Keeps the chest's state apart from its view, which may be absent. The model and the target
 * position are held here and handed to the view when it loads; the view's reference is empty until
 * then and again once unloading starts. The class faces two ways: as the controller it takes
 * commands from outside, and as the listener it takes reports from the view.
 */
#pragma once
#include "shell/screens/BaseController.h"
#include "shell/screens/IPartOfScreen.h"
#include "store/time_bonus/ITimeBonus.h"

namespace Tessaro {

class ActiveGameModel;
class UserModel;
struct IAudioController;
struct IBasicPopupManager;
struct ITimeBonusManager;
struct ITrackService;

// The chest of one table. A spectator sees it only once he sits down.
class TimeBonusController : public BaseController,
                            public ITimeBonusController,
                            public ITimeBonusListener,
                            public IPartOfScreen {
public:
    TimeBonusController(IServiceLocator& locator, IContext* context);

    void Initialize(std::shared_ptr<TimeBonusModel> model, engine::Vec3 endPosition,
                    std::function<void()> onFinish) override;
    void Tick(int remainingSeconds) override;
    void OpenChest() override;
    void PassNextStage(int nextStage, std::int64_t prize) override;
    // The view isn't told; it can read the new position through GetTargetPosition.
    void SetTargetPosition(engine::Vec3 position) override { _endPosition = position; }

    void OnClick() override;
    void OnFinishAnimation() override;
    engine::Vec3 GetTargetPosition() const override { return _endPosition; }
    bool ClosePanel() override { return _timeBonusView && _timeBonusView->CloseList(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    // Dropped as unloading starts, so later ticks and stage changes skip the view.
    void OnViewUnloadStarted() override { _timeBonusView = {}; }

private:
    // Weak, because two shared pointers would keep the manager and this object alive in a cycle.
    const std::weak_ptr<ITimeBonusManager> _timeBonusManager;    // which owns this
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<IAudioController> _audioController;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    engine::Ref<ITimeBonusView> _timeBonusView;
    std::shared_ptr<TimeBonusModel> _model;
    engine::Vec3 _endPosition;
    std::function<void()> _onFinish;
    std::int64_t _prize = 0;    // of the last claim
};

}    // namespace Tessaro
