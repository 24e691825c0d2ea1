#include "app/menu/StoreControllers.h"

#include "app/contexts/MenuContext.h"
#include "store/screen/StoreController.h"
#include "store/wheel/FortuneWheelButtonController.h"
#include "store/wheel/FortuneWheelScrollController.h"

namespace Tessaro {

void CreateStoreController(MenuContext& menu) { menu.Make<StoreController, IStoreController>(); }

void CreateFortuneWheelControllers(MenuContext& menu) {
    menu.Make<FortuneWheelScrollController, IFortuneWheelScrollController>();
    menu.Make<FortuneWheelButtonController, IFortuneWheelButtonController>();
}

}    // namespace Tessaro
