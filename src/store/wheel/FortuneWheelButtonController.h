#pragma once
#include <memory>

#include "shell/screens/BaseController.h"
#include "shell/screens/IPartOfScreen.h"
#include "store/StoreScreens.h"
#include "store/wheel/FortuneWheelTracker.h"
#include "store/wheel/IFortuneWheelViews.h"

namespace Tessaro {

struct IRewardedAdService;

// The home screen's way to the wheels. It opens their popup by itself when a paid spin waits.
class FortuneWheelButtonController : public BaseController,
                                     public IFortuneWheelButtonController,
                                     public IFortuneWheelButtonListener,
                                     public IPartOfScreen {
public:
    FortuneWheelButtonController(IServiceLocator& locator, IContext* context);

    // The home screen opens it again with every answer of the experiments.
    bool IsPreconditionsSatisfied() const override { return !ViewLoaded(); }
    void OnFreeWheelButtonPressed() override { OpenWheels(WheelType::Free); }
    void OnSuperWheelButtonPressed() override { OpenWheels(WheelType::Super); }
    void OnSuperWheelTimerFinished() override {}    // the service asks the backend then

private:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;

    engine::Task<> SetButtonsState(bool isNewVisit = false);
    void OpenWheels(WheelType pressed);

    const std::shared_ptr<IFortuneWheelService> _service;
    const std::shared_ptr<IRewardedAdService> _rewardedAdService;
    const FortuneWheelTracker _tracker;
    engine::Ref<IFortuneWheelButtonView> _buttonView;
};

}    // namespace Tessaro
