/*
 * Turns the login's legal data into a GDPR state and builds the privacy portal's addresses.
 * InitializeLegalData has to run first, since both address builders start from the site address it
 * stores. Page fills a pattern at once, while PageWithPin waits for the PIN cache. The CCPA state
 * doesn't come from the login but from the variant of an experiment.
 */
#include "web_api/data_rights/LegalProvidingController.h"

#include "engine/base/format.h"
#include "engine/base/web_text.h"
#include "sdk_services/compliance/CompliancePinCacheBase.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "web_api/kit/IVantorPackageProvider.h"
#include "web_api/models/VantorModel.h"

namespace Tessaro {

// The status has other numbers than the enum: 1 and 3 give Deleted (2), 2 gives Suspended (1), and
// the rest, such as 0 or 7, give None. A cast would swap the two states.
static GdprState GdprStateOf(int status) {
    switch (status) {
        case 1:
        case 3: return GdprState::Deleted;
        case 2: return GdprState::Suspended;
        default: return GdprState::None;
    }
}

LegalProvidingController::LegalProvidingController(IServiceLocator& locator)
    : _kit(locator.Require<IVantorPackageProvider>())
    , _vantorModel(locator.Require<VantorModel>())
    , _deviceInfo(locator.Require<KovelaDeviceInfo>())
    , _optimizationService(locator.Require<IOptimizationService>()) {}

void LegalProvidingController::InitializeLegalData(const LegalData& data) {
    _privacySiteUrl = data.PrivacySiteUrl;
    _gdprState = GdprStateOf(data.Status);
    // Raised last, so that listeners read the new state and addresses.
    OnGdprDataInitialized.Raise();
}

std::string LegalProvidingController::Page(const char* pattern) const {
    return engine::Format(pattern, _privacySiteUrl, _kit->AppId(), _vantorModel->Kesh.Value());
}

CcpaState LegalProvidingController::GetCcpaState() const {
    const auto variant = _optimizationService->GetVariantForExperiment(Constants::Optimization::CcpaExperiment);
    if (variant == "OptedIn") return CcpaState::OptedIn;
    if (variant == "OptedOut") return CcpaState::OptedOut;
    return variant == "InCaNoStatus" ? CcpaState::InCaNoStatus : CcpaState::None;
}

engine::Task<std::string> LegalProvidingController::GetAccountDeleteUrl() {
    return PageWithPin("request/delete", "&locale=" + engine::FormEncode(_deviceInfo->LocaleCode()));
}

engine::Task<std::string> LegalProvidingController::GetCcpaUrl() { return PageWithPin("ccpa", ""); }

// Both strings are taken by value, as callers pass temporaries and the coroutine reads them after
// its wait.
engine::Task<std::string> LegalProvidingController::PageWithPin(std::string page, std::string furtherQuery) {
    const auto request = _kit->CompliancePinCache()->Get();
    const Kit::Compliance::PinResult result = co_await request;
    const std::string pin = result.GetValueOrDefaultOnError();
    if (pin.empty()) co_return std::string();
    // App 5, kesh 42, page "ccpa" and PIN "1234" give the site address followed by
    // app/5/player/42/ccpa?playerPin=1234.
    co_return engine::Format("{0}app/{1}/player/{2}/{3}?playerPin={4}{5}", _privacySiteUrl, _vantorModel->AppId,
                             _vantorModel->Kesh.Value(), page, engine::FormEncode(pin), furtherQuery);
}

}    // namespace Tessaro
