#pragma once

// The steps of the Menu context that make the popups about the terms and the account.
namespace Tessaro {

class MenuContext;

void CreateBanPopupController(MenuContext& menu);
void CreateGdprPopupController(MenuContext& menu);
void CreateLegalPopupController(MenuContext& menu);

}    // namespace Tessaro
