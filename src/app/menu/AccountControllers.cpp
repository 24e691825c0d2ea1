#include "app/menu/AccountControllers.h"

#include "app/contexts/MenuContext.h"
#include "web_api/data_rights/BanPopupController.h"
#include "web_api/data_rights/GdprPopupController.h"
#include "web_api/terms/LegalController.h"

namespace Tessaro {

void CreateBanPopupController(MenuContext& menu) { menu.Make<BanPopupController, IBanPopupController>(); }
void CreateGdprPopupController(MenuContext& menu) { menu.Make<GdprPopupController, IGdprPopupController>(); }
void CreateLegalPopupController(MenuContext& menu) { menu.Make<LegalController, ILegalController>(); }

}    // namespace Tessaro
