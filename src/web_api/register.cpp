/*
 * Adds the views for login, age gate, terms and account notices to the component catalogue.
 */
#include "web_api/register.h"

#include "web_api/age_gate/AgeGateView.h"
#include "web_api/data_rights/AccountNoticeViews.h"
#include "web_api/login/screen/LoginView.h"
#include "web_api/terms/LegalPopupView.h"

namespace Tessaro {

// Each name is written out as a string, so renaming a class doesn't rename its entry.
void RegisterWebApi(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<AgeGateView>("AgeGateView");
    catalogue.Add<BanPopupView>("BanPopupView");
    catalogue.Add<DeleteRequestPopupView>("DeleteRequestPopupView");
    catalogue.Add<GdprPopupView>("GdprPopupView");
    catalogue.Add<LegalPopupView>("LegalPopupView");
    catalogue.Add<LoginView>("LoginView");
    catalogue.Add<SuspendedPopupView>("SuspendedPopupView");
}

}    // namespace Tessaro
