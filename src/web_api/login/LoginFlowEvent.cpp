#include "web_api/login/LoginFlowEvent.h"

#include "ads/game/ITapJoyService.h"
#include "ads/game/PeloraServiceInitEvent.h"
#include "analytics/game/ISumoLogicService.h"
#include "engine/base/errors.h"
#include "engine/base/text.h"
#include "server_link/models/UserModel.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "store/IStoreStock.h"
#include "web_api/events/ads/InterstitialAdEvent.h"
#include "web_api/events/social/InvitationUnclaimedRewardsEvent.h"
#include "web_api/events/store/PaymentInfoEvent.h"
#include "web_api/login/steps/AppleLoginEvent.h"
#include "web_api/login/steps/FacebookLoginEvent.h"
#include "web_api/login/steps/FetchDeviceIdEvent.h"
#include "web_api/login/steps/LoginEvent.h"

namespace Tessaro {
namespace {

struct FacebookDialogResult {
    bool IsCancelled = false;
    void Describe(engine::JsonFields& fields) { fields("cancelled", IsCancelled); }
};

std::string FacebookFunnelError(const Error& error) {
    try {
        if (engine::ReadJson<FacebookDialogResult>(error.ErrorMessage()).IsCancelled) return "user_cancelled";
    } catch (const engine::FormatError&) {}    // a plain message
    return error.ErrorMessage();
}

// What the player reads of a refusal: the backend's own words, if it has any. Empty if he gave up himself, or gets a
// notice anyway.
std::string WordsFor(const Error& error) {
    using enum ErrorType;
    if (error.IsUnanswered || error.Type == FacebookLoginCancelled || error.Type == UserBanned ||
        dynamic_cast<const ExplainedRefusal*>(&error))
        return "";
    const std::string_view words = error.Type == RestError ? engine::Trim(error.what()) : "";
    return words.empty() ? Util::Localized("login_refused") : std::string(words);
}

// A request that throws doesn't keep the others from starting.
template <class Request, class... Arguments> void StartRequest(IServiceLocator& locator, Arguments... arguments) try {
    std::make_shared<Request>(locator, arguments...)->Execute();
} catch (...) { engine::ReportException(); }

}    // namespace

LoginFlowEvent::LoginFlowEvent(LoginType loginType, IServiceLocator& locator, std::function<void()> onChainSuccess,
                               std::function<void(const Error&)> onChainFailure,
                               std::function<void(int)> progressListener, const std::string& testUserId)
    : _loginType(loginType)
    , _locator(locator.shared_from_this())
    , _funnel(locator.Require<ISumoLogicService>())
    , _progressListener(std::move(progressListener)) {
    locator.Require<ITapJoyService>()->SetHasPromoOpenedInThisLoginSession(false);
    const auto session = locator.Require<SessionModel>();
    session->LastLoginType = loginType;
    session->LoginRefusal.clear();
    const std::string vendorName = engine::ToLower(engine::EnumName(loginType));
    _funnel->OnLoginStart(vendorName);
    _subscriptions.Add(OnSucceeded, [this] { _funnel->OnSuccessfulLogin(); });
    _subscriptions.Add(OnSucceeded, std::move(onChainSuccess));
    _subscriptions.Add(OnFailed, [session](const Error& error) { session->LoginRefusal = WordsFor(error); });
    _subscriptions.Add(OnFailed, std::move(onChainFailure));
    // Subscribed after `onChainFailure`, which may switch to the login screen: the switch would close this popup.
    _subscriptions.Add(OnFailed, [popups = locator.Require<IBasicPopupManager>()](const Error& error) {
        if (!error.IsUnanswered) return;
        const auto notice = Messages::Notice(Util::Localized("connection_lost_message"))
                                .WithUniqueId(BasicPopupModel::LineLostId)
                                .Build();
        popups->CreateBasicPopup(notice);
    });

    Enqueue(std::make_shared<FetchDeviceIdEvent>(locator));
    EnqueueVendorLogin(vendorName);
    const auto login = std::make_shared<LoginEvent>(loginType, locator, testUserId);
    _subscriptions.Add(login->OnSucceeded, [this] { StartPostLoginRequests(); });
    EnqueueWithProgress(login);
}

void LoginFlowEvent::EnqueueWithProgress(const std::shared_ptr<QueueableEvent>& step) {
    if (_progressListener) _subscriptions.Add(step->OnProgressUpdate, _progressListener);
    Enqueue(step);
}

void LoginFlowEvent::EnqueueVendorLogin(const std::string& vendorName) {
    std::shared_ptr<QueueableEvent> step;
    if (_loginType == LoginType::Apple) step = std::make_shared<AppleLoginEvent>(*_locator);
    else if (_loginType == LoginType::Facebook)
        step =
            std::make_shared<FacebookLoginEvent>(_locator->Require<IFacebookService>(), _locator->Require<UserModel>());
    else return _funnel->OnVendorLogin(vendorName, "");

    _subscriptions.Add(step->OnSucceeded, [this, vendorName] { _funnel->OnVendorLogin(vendorName, ""); });
    _subscriptions.Add(step->OnFailed, [this, vendorName](const Error& error) {
        _funnel->OnVendorLogin(vendorName,
                               _loginType == LoginType::Apple ? "apple_login_failed" : FacebookFunnelError(error));
    });
    EnqueueWithProgress(step);
}

void LoginFlowEvent::StartPostLoginRequests() const {
    StartRequest<PeloraServiceInitEvent>(*_locator, _loginType);
    _locator->Require<IStoreStock>()->Fetch();
    StartRequest<PaymentInfoEvent>(*_locator);
    StartRequest<InvitationUnclaimedRewardsEvent>(*_locator);
    StartRequest<InterstitialAdEvent>(*_locator);
}

}    // namespace Tessaro
