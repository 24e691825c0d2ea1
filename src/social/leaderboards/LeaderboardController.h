#pragma once
#include "shell/screens/BaseController.h"
#include "social/SocialScreens.h"
#include "social/leaderboards/ILeaderboard.h"

namespace Tessaro {

class CurrentRoomModel;
struct IBasicPopupManager;
struct IProfileService;

// The 25 richest players, and in a lobby the day's best of its room. A list is good for 20 seconds.
class LeaderboardController : public BaseController,
                              public ILeaderboardController,
                              public ILeaderboardListener,
                              public IBackButtonClickable {
public:
    LeaderboardController(IServiceLocator& locator, IContext* context);

    void OnLeaderBoardSectionPressed(LeaderboardType type) override;
    void OnPlayerDetailButtonPressed(std::int64_t uid) override { engine::ReportIfFails(OpenProfile(uid)); }
    void OnAndroidBack() override { Context->Close<ILeaderboardController>(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

private:
    void Fetch(LeaderboardCategory& category);
    void OnFetchFailed();
    engine::Task<> OpenProfile(std::int64_t uid);

    const std::shared_ptr<IServiceLocator> _locator;
    const std::shared_ptr<IProfileService> _profileService;
    const std::shared_ptr<CurrentRoomModel> _currentRoomModel;
    const std::shared_ptr<LeaderboardCategories> _categories;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    engine::Ref<ILeaderboardView> _leaderboardView;
    LeaderboardType _section = LeaderboardType::Top25;
    engine::Subscription _onFetched, _onFetchFailed;    // of the shown tab
};

}    // namespace Tessaro
