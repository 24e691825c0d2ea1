#pragma once

// The steps of the Menu context that make the controllers of the store and the bonuses.
namespace Tessaro {

class MenuContext;

void CreateStoreController(MenuContext& menu);
void CreateFortuneWheelControllers(MenuContext& menu);

}    // namespace Tessaro
