#include "app/menu/LobbyControllers.h"

#include "app/contexts/MenuContext.h"
#include "lobby/info_bar/InfoBarController.h"

namespace Tessaro {

void CreateInfoBarController(MenuContext& menu) { menu.Make<InfoBarController>(); }

}    // namespace Tessaro
