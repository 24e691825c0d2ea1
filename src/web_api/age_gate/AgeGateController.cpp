/*
 * Runs the age gate popup: it shows the state held by the age gate service, hands the chosen age
 * range to that service and shows the state that results. ChangeState turns a state into view
 * updates, both when the popup is shown and after a choice. Ticks from the service only move the
 * timer. The delete page is fetched apart from this, with _pageHold marking a request under way.
 */
#include "web_api/age_gate/AgeGateController.h"

#include "analytics/game/ITrackService.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "shell/utils/UrlUtils.h"
#include "web_api/data_rights/ILegalDataProvider.h"
#include "web_api/login/ILoginService.h"
#include "web_api/terms/LegalLinks.h"

namespace Tessaro {

AgeGateController::AgeGateController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _ageGateService(locator.Require<IAgeGateService>())
    , _loadingController(locator.Require<ILoadingController>())
    , _legalDataProvider(locator.Require<ILegalDataProvider>())
    , _loginService(locator.Require<ILoginService>())
    , _trackService(locator.Require<ITrackService>()) {}

engine::Task<> AgeGateController::LoadView() {
    return LoadInto(_ageGateView, ViewName::AgeGatePopup, ViewLayer::Top, this);
}

void AgeGateController::OnViewLoaded() {
    WhileLoaded(_ageGateService->OnCooldownTick, [this](std::int64_t seconds) { _ageGateView->SetTimer(seconds); });
}

void AgeGateController::OnViewShown() {
    BaseController::OnViewShown();
    TrackStep("compliance_age_gate_view", "view", /*isAllowed=*/false);
    ChangeState(_ageGateService->AgeGateState());
}

void AgeGateController::OnViewUnloadStarted() {
    _ageGateService->StopTimer();
    // Without the hold, an OpenDeletePage that is still waiting won't open its page after the
    // popup has begun to unload.
    _pageHold = nullptr;
}

void AgeGateController::ChangeState(AgeGateState state) {
    _ageGateView->SetAgeGateState(state);
    switch (state) {
        case AgeGateState::ApproveRequired: return _ageGateView->SetAgeRanges(_ageGateService->GetAgeData()->AgeRanges);
        // Forgets the login, then shows the player id and the timer just as NotApproved does.
        case AgeGateState::NotApprovedAndWaiting: _loginService->ForgetLogin(); [[fallthrough]];
        case AgeGateState::NotApproved:
            _ageGateView->SetPlayerId(_ageGateService->Kesh());
            return _ageGateView->SetTimer(_ageGateService->CooldownSecondsLeft());
        case AgeGateState::Approved: return Context->Close<IAgeGateController>();
        case AgeGateState::None: return;
    }
}

void AgeGateController::OnApprovePressed(int rangeIndex) {
    // An index outside the list throws here, before the service has changed.
    const RegionalAgeRange range = _ageGateService->GetAgeData()->AgeRanges.at(rangeIndex);
    _ageGateService->SetAttributes(range);
    _ageGateService->SetState(range);
    ChangeState(_ageGateService->AgeGateState());

    // An approved player's popup has already been told to close, so the tracking from here on uses
    // the service and not the view.
    const bool isAllowed = _ageGateService->IsAllowedToPlay();
    TrackStep("compliance_age_gate_submit", "submit", isAllowed);
    _trackService->Track({.Counter = "compliance_age_gate_profile",
                          .Phylum = _ageGateService->MinDob(),
                          .Class = _ageGateService->MaxDob(),
                          .Value = isAllowed});
}

// A submit that lets the player in gives Phylum "soft" and Value true. Showing the popup passes
// false, so that step counts as "hard".
void AgeGateController::TrackStep(const char* counter, const char* kingdom, bool isAllowed) const {
    const AgeGateData& data = _ageGateService->GetAgeData().value();
    _trackService->Track({.Counter = counter,
                          .Kingdom = kingdom,
                          .Phylum = isAllowed ? "soft" : "hard",
                          .Class = AgeGateTypeExtension::GetAgeGateTypeClazz(data.Type),
                          .Family = data.VaroVariant,
                          .Value = isAllowed});
}

void AgeGateController::OnPrivacyButtonPressed() { UrlUtils::OpenUrl(LegalLinks::Privacy()); }
void AgeGateController::OnTermsOfServicePressed() { UrlUtils::OpenUrl(LegalLinks::Terms()); }
void AgeGateController::OnCustomerServicePressed() { UrlUtils::OpenUrl(Constants::CustomerServiceUrl()); }

void AgeGateController::OnDeleteButtonClicked() {
    // The hold doubles as a busy flag: a second press during a request does nothing.
    if (!_pageHold) engine::ReportIfFails(OpenDeletePage());
}

engine::Task<> AgeGateController::OpenDeletePage() {
    _pageHold = _loadingController->Hold();
    try {
        const engine::Task<std::string> request = _legalDataProvider->GetAccountDeleteUrl();
        const std::string url = co_await request;
        if (_pageHold && !url.empty()) UrlUtils::OpenDataRequestUrl(url);
    } catch (const std::exception& error) { Logger::Error("[AgeGateController] error: {0}", error.what()); }
    // This is reached after a logged error too, so the button works again.
    _pageHold = nullptr;
}

}    // namespace Tessaro
