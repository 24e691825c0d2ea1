/*
 * Runs the terms popup in its three forms: for a newcomer, for the parent company's policy and for
 * updated terms. OnViewShown picks the form and fills the view. A newcomer's acceptance goes
 * straight on to the waiting login step, while other players' acceptance is sent through
 * TosPpEvent, whose result comes back to OnAccepted or OnAcceptFailed.
 */
#include "web_api/terms/LegalController.h"

#include "analytics/service/AnalyticsServiceBase.h"
#include "engine/base/clock.h"
#include "server_link/requests/IRequestService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/prefs/IPrefs.h"
#include "shell/screens/BackKey.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Constants.h"
#include "shell/utils/UrlUtils.h"
#include "shell/utils/Util.h"
#include "tracking/events/TelvoComplianceEvents.h"
#include "web_api/kit/IVantorPackageProvider.h"
#include "web_api/terms/LegalLinks.h"
#include "web_api/terms/TosPpEvent.h"

namespace Tessaro {

using TermsAction = Kit::Track::TelvoTermsOfService::EAction;

// A failure to log is reported and goes no further, so tracking can't stop the player from
// accepting.
static void TrackTerms(const IVantorPackageProvider& kit, TermsAction action) {
    Kit::Track::TelvoTermsOfService event;
    event.SetAction(action);
    engine::ReportIfFails(kit.AnalyticsService()->LogEvent(event.ToTrackEvent()));
}

// LegalType::All makes one press accept both the terms and the privacy policy.
LegalController::LegalController(IServiceLocator& locator, IContext* context)
    : DisposableBaseController(locator, context)
    , _tosPpEvent(std::make_shared<TosPpEvent>(locator, LegalType::All))
    , _tosPpModel(locator.Require<TosPpModel>())
    , _transitionManager(locator.Require<ITransitionManager>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _requestService(locator.Require<IRequestService>())
    , _kit(locator.Require<IVantorPackageProvider>())
    , _prefs(locator.Require<IPrefs>()) {}

int LegalController::GetPriority() const { return Constants::AutoViewPriority::LegalPopup; }

engine::Task<> LegalController::LoadView() { return LoadInto(_legalView, ViewName::LegalView, ViewLayer::Top, this); }

void LegalController::OnViewLoaded() {
    // Both handlers are set before the view is shown, so they are in place when the accept button
    // runs the event.
    WhileLoaded(_tosPpEvent->OnSucceeded, [this] { OnAccepted(); });
    WhileLoaded(_tosPpEvent->OnFailed, [this](const Error&) { OnAcceptFailed(); });
}

void LegalController::OnViewUnloadStarted() {
    _tosPpModel->WillCorvanePpShow = false;    // else the next login's terms popup would show this policy
}

void LegalController::OnViewShown() {
    DisposableBaseController::OnViewShown();
    // A waiting callback is the sign of a newcomer. The answer is kept in a field because
    // accepting empties the callback. This form comes first, even if the policy is due as well.
    _isNewUser = _tosPpModel->OnNewUserLoginSuccess != nullptr;
    if (_isNewUser) {
        // The message has to be set before the links, which are written into the placeholders of
        // the text the view already holds.
        _legalView->SetMessage(Util::Localized("legal_text_title_newuser"),
                               Util::Localized("legal_text_intro_newuser"));
        _legalView->SetTosAndPpLinks(LegalLinks::Terms(), LegalLinks::Privacy());
    } else if (_tosPpModel->WillCorvanePpShow) {
        _legalView->ActivateCorvanePp();
    } else {
        _legalView->SetMessage(Util::Localized("legal_text_title"), Util::Localized("legal_text_intro"));
        _legalView->SetTosAndPpLinks(_tosPpModel->TosLink, _tosPpModel->PpLink);
    }
    TrackTerms(*_kit, TermsAction::View);
}

void LegalController::OnAcceptButtonPressed() {
    // The popup stays open here until the event ends.
    if (!_isNewUser) return _tosPpEvent->Execute();
    TrackTerms(*_kit, TermsAction::Accept);
    Context->Close<ILegalController>();
    // The exchange empties the callback before calling it, so it runs once and the next popup
    // doesn't take the player for a newcomer.
    if (const auto goOn = std::exchange(_tosPpModel->OnNewUserLoginSuccess, nullptr)) goOn();
}

void LegalController::OnAccepted() {
    Context->Close<ILegalController>();
    _requestService->SendGetSettings();
    _transitionManager->Switch(ContextInitializerType::Menu);
    TrackTerms(*_kit, TermsAction::Accept);
}

// Without a connection another press can't help. The Login context doesn't reconnect by itself, so it starts anew.
void LegalController::OnAcceptFailed() {
    // The popup beneath stays open. After a timeout or a refusal the player can close the notice
    // and press accept again, as the event can run anew.
    BasicPopupButton close = Messages::ClosingButton(PopupButtonType::Close);
    if (_tosPpEvent->HasLostConnection())
        close.ButtonAction = WhileHere([this] { _transitionManager->Switch(ContextInitializerType::Login); });
    const auto model = Messages::Notice(Util::Localized("generic_connection_error"), std::move(close))
                           .WithUniqueId("LegalConnectionErrorPopup")
                           .Build();
    _basicPopupManager->CreateBasicPopup(model);
}

void LegalController::OnLinkButtonClicked() { UrlUtils::OpenUrl(Constants::CorvaneTosUrl()); }

void LegalController::OnAndroidBack() {
    // The newcomer is ruled out first because that form is shown even when the policy flag is set.
    if (!_isNewUser && _tosPpModel->WillCorvanePpShow) OnCloseButtonPressed();
    else LogBackKeyOfButtonsOnly();
}

// The policy opens over the home screen, where the player may be pressing.
bool LegalController::ComesUnasked() const { return _tosPpModel->WillCorvanePpShow; }

void LegalController::OnCloseButtonPressed() {
    // The time is saved for the policy alone, and before the popup closes, as closing leads to the
    // flag being cleared.
    if (_tosPpModel->WillCorvanePpShow)
        _prefs->SetLong(Constants::UserSpecificPrefKey::CorvanePrivacyPolicyShownUnixTime,
                        engine::clock.UtcNow().ToUnixSeconds());
    Context->Close<ILegalController>();
}

}    // namespace Tessaro
