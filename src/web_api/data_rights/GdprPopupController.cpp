/*
 * Fills the data-request popup in two steps: the view gets the privacy address as soon as it has
 * loaded, while the kesh and the PIN follow once the PIN cache has answered. A loading hold spans
 * the wait and is dropped whether the PIN came or an error was logged. Errors go to the log only,
 * so the popup then stays open without its numbers.
 */
#include "web_api/data_rights/GdprPopupController.h"

#include "sdk_services/compliance/CompliancePinCacheBase.h"
#include "shell/logging/Logger.h"
#include "web_api/data_rights/ILegalDataProvider.h"
#include "web_api/kit/IVantorPackageProvider.h"
#include "web_api/models/VantorModel.h"

namespace Tessaro {

GdprPopupController::GdprPopupController(IServiceLocator& locator, IContext* context)
    : DisposableBaseController(locator, context)
    , _vantorModel(locator.Require<VantorModel>())
    , _legalDataProvider(locator.Require<ILegalDataProvider>())
    , _kit(locator.Require<IVantorPackageProvider>())
    , _loadingController(locator.Require<ILoadingController>()) {}

engine::Task<> GdprPopupController::LoadView() { return LoadInto(_gdprView, ViewName::GdprView, ViewLayer::Top, this); }

void GdprPopupController::OnViewLoaded() {
    _gdprView->SetPrivacyPage(_legalDataProvider->GetDataRequestUrl());
    // Not awaited: the address is already shown, and loading is not held up by the PIN.
    engine::ReportIfFails(ShowPin());
}

engine::Task<> GdprPopupController::ShowPin() {
    _pinHold = _loadingController->Hold();
    try {
        const auto request = _kit->CompliancePinCache()->Get();
        // The popup can be closed during this wait, hence the test of _gdprView before it is
        // filled.
        const Kit::Compliance::PinResult pin = co_await request;
        if (!pin.IsSuccessful()) {
            Logger::Error("[GdprPopupController] error: {0}", pin.ErrorInfo()->ToString());
        } else if (_gdprView) {
            const std::string kesh = std::to_string(_vantorModel->Kesh.Value());
            Logger::Info("[GdprPopupController] Kesh: {0}", kesh);
            _gdprView->Fill(kesh, pin.SuccessValue());
        }
    } catch (const std::exception& error) { Logger::Error("[GdprPopupController] error: {0}", error.what()); }
    // Also reached after a caught error, else the loading cover would stay up.
    _pinHold = nullptr;
}

}    // namespace Tessaro
