#include "social/achievements/AchievementsSectionController.h"

#include "server_link/models/UserModel.h"
#include "social/achievements/AchievementSectionView.h"
#include "social/achievements/IAchievementInfoProvider.h"
#include "social/achievements/IAchievementSpriteProvider.h"

namespace Tessaro {

AchievementsSectionController::AchievementsSectionController(IServiceLocator& locator,
                                                             engine::Ref<AchievementSectionView> view)
    : _view(std::move(view))
    , _infoProvider(locator.Require<IAchievementInfoProvider>())
    , _spriteProvider(locator.Require<IAchievementSpriteProvider>())
    , _userModel(locator.Require<UserModel>()) {}

engine::Task<> AchievementsSectionController::Fill(UserProfile profile) {
    const auto atlas = co_await _spriteProvider->GetSpriteAtlas();
    if (!_view) co_return;
    _view->SetAchievements({.Atlas = atlas,
                            .Catalogue = _infoProvider->GetAchievements(),
                            .Waiting = profile.WaitingAchievements,
                            .Completed = profile.CompletedAchievements,
                            .IsMyUser = _userModel->IsMe(profile.Uid)});
    for (const AchievementCategoryInfo& info :
         _infoProvider->GetAchievementCategoryInfos(profile.CompletedAchievements))
        _view->SetTabInfo(info.AchievementType, info.CompletedCount, info.AllCount);
}

}    // namespace Tessaro
