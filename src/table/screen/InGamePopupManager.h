#pragma once
#include <memory>

#include "engine/base/event.h"
#include "shell/contexts/IContext.h"
#include "table/screen/IBasicGame.h"

namespace Tessaro {

struct LevelUpModel;
class ActiveGameModel;
class UserModel;

class InGamePopupManager : public IInGamePopupManager {
public:
    InGamePopupManager(IServiceLocator& locator, IContext* context);
    void Initialize() override;
    void Dispose() override;

private:
    void OnGameEnd();
    void OnGameStarting();
    void OnGamePlaying();
    void OnLevelUp(int level, std::int64_t prize);

    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<LevelUpModel> _levelUpModel;
    const ContextLink _context;
    engine::Subscription _onGameEnd, _onGameStarting, _onGamePlaying, _onLevelUp;
};

}    // namespace Tessaro
