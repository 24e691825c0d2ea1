#pragma once

// The steps of the Menu context that make the home screen's and the lobby's controllers.
namespace Tessaro {

class MenuContext;

void CreateMainController(MenuContext& menu);
void CreateHudController(MenuContext& menu);
void CreateInfoBarController(MenuContext& menu);

}    // namespace Tessaro
