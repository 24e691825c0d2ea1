#include "social/achievements/AchievementSpriteProvider.h"

#include "shell/contexts/ITransitionManager.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

AchievementSpriteProvider::AchievementSpriteProvider(IServiceLocator& locator)
    : _loader(Constants::Profile::AchievementAtlasIpad)
    , _onTransitionCompleted(locator.Require<ITransitionManager>()->OnTransitionCompleted.Subscribe(
          [this](ContextType, ContextType) { _loader.Dispose(); })) {}

}    // namespace Tessaro
