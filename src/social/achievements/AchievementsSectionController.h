#pragma once
#include <memory>

#include "engine/async/task.h"
#include "engine/base/ref.h"
#include "social/profile/IUserProfileSectionController.h"

namespace Tessaro {

class AchievementSectionView;
struct IAchievementInfoProvider;
struct IAchievementSpriteProvider;
class UserModel;

class AchievementsSectionController : public IUserProfileSectionController, public engine::TaskOwner {
public:
    AchievementsSectionController(IServiceLocator& locator, engine::Ref<AchievementSectionView> view);
    void Show(const UserProfile& profile) override { engine::ReportIfFails(Fill(profile)); }

private:
    engine::Task<> Fill(UserProfile profile);

    const engine::Ref<AchievementSectionView> _view;
    const std::shared_ptr<IAchievementInfoProvider> _infoProvider;
    const std::shared_ptr<IAchievementSpriteProvider> _spriteProvider;
    const std::shared_ptr<UserModel> _userModel;
};

}    // namespace Tessaro
