#include "app/menu/StoreControllers.h"

#include "app/contexts/MenuContext.h"
#include "store/screen/StoreController.h"

namespace Tessaro {

void CreateStoreController(MenuContext& menu) { menu.Make<StoreController, IStoreController>(); }

}    // namespace Tessaro
