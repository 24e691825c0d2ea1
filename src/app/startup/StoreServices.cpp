#include "app/startup/StoreServices.h"

#include "app/Register.h"
#include "store/time_bonus/TimeBonusManager.h"

namespace Tessaro {

void CreateTimeBonusManager(IServiceLocator& locator) {
    Register<TimeBonusManager, ITimeBonusManager>(locator, locator);
}

}    // namespace Tessaro
