#pragma once
#include "engine/motion/tween.h"
#include "shell/screens/DisposableBaseController.h"
#include "social/SocialScreens.h"
#include "social/leaderboards/ITop100.h"

namespace Tessaro {

struct IRequestService;
struct ITimingManager;
class UserModel;

// The boards of this week and of the last one, and their rules. What is shown is fetched again when its week ends.
class Top100Controller : public DisposableBaseController,
                         public ITop100Controller,
                         public ITop100Listener,
                         public IBackButtonClickable {
public:
    Top100Controller(IServiceLocator& locator, IContext* context);

    void OnTabSelected(int index) override;
    void OnClosed() override { Context->Close<ITop100Controller>(); }
    void OnAndroidBack() override { OnClosed(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

private:
    void OpenTab();
    void ShowCurrentWeek();
    void ShowPrevWeek();
    void ScheduleRefresh(const WeeklyBoards& boards);

    const std::shared_ptr<Top100Model> _top100Model;
    const std::shared_ptr<PreviousTop100Model> _previousTop100Model;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<ITimingManager> _timingManager;
    engine::Ref<ITop100View> _top100View;
    int _currentTab = CurrentWeekTab;
    engine::DelayedCall _refresh;
};

}    // namespace Tessaro
