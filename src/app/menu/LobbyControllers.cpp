#include "app/menu/LobbyControllers.h"

#include "app/contexts/MenuContext.h"
#include "lobby/home/MainController.h"
#include "lobby/hud/HudController.h"
#include "lobby/info_bar/InfoBarController.h"

namespace Tessaro {

void CreateMainController(MenuContext& menu) { menu.Make<MainController, IMainController>(); }

void CreateHudController(MenuContext& menu) {
    menu.ServiceLocator->Add<IChipAnimationCauser>(menu.Make<HudController, IHudController>());
}

void CreateInfoBarController(MenuContext& menu) { menu.Make<InfoBarController>(); }

}    // namespace Tessaro
