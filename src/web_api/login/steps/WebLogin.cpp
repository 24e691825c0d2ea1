/*
 * Gathers the identity for a web login from the device, push, Facebook and Apple services, and
 * later spreads the answer over the services that depend on it. WhoSignsIn only reads. OpenSession
 * writes, in a fixed order: web token, remembered user, kit account, legal data, tracking. The
 * user id in UserModel links the two, as RememberUser stores what the next WhoSignsIn sends. If
 * the legal state turns out to be Deleted, the stored traces of the user are wiped last.
 */
#include "web_api/login/steps/WebLogin.h"

#include "ads/game/IPeloraService.h"
#include "analytics/game/IDeviceTrackService.h"
#include "analytics/game/IThirdPartyTrackService.h"
#include "engine/device/attribution.h"
#include "engine/device/crash_reports.h"
#include "lobby/notifications/IRemoteNotificationService.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/ICrashReportService.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "social/facebook/IFacebookService.h"
#include "web_api/data_rights/ILegalDataProvider.h"
#include "web_api/device/IDeviceIdService.h"
#include "web_api/http/IWebService.h"
#include "web_api/kit/IVantorService.h"
#include "web_api/login/IAppleLoginService.h"
#include "web_api/models/VantorModel.h"

namespace Tessaro {

WebLogin::WebLogin(IServiceLocator& locator)
    : _webService(locator.Require<IWebService>())
    , _deviceId(locator.Require<IDeviceIdProviderService>())
    , _push(locator.Require<IRemoteNotificationService>())
    , _facebook(locator.Require<IFacebookService>())
    , _apple(locator.Require<IAppleLoginService>())
    , _userModel(locator.Require<UserModel>())
    , _prefs(locator.Require<IPrefs>())
    , _ads(locator.Require<IPeloraService>())
    , _vantorModel(locator.Require<VantorModel>())
    , _crashReports(locator.Require<ICrashReportService>())
    , _vantorService(locator.Require<IVantorService>())
    , _legalData(locator.Require<ILegalDataProvider>())
    , _thirdPartyTracks(locator.Require<IThirdPartyTrackService>())
    , _deviceTracks(locator.Require<IDeviceTrackService>()) {}

WebLoginData WebLogin::WhoSignsIn(LoginType loginType, const std::string& testUserId) const {
    // A test login without an id falls back to the remembered user, but its type stays TestUser.
    const bool isTestUser = loginType == LoginType::TestUser && !testUserId.empty();
    // The tokens are collected whatever the login type is; WebLoginRequest decides which of them
    // are sent. A missing Facebook token becomes an empty text, which that request leaves out.
    return {.DeviceId = _deviceId->DeviceId(),
            .Uid = isTestUser ? testUserId : _userModel->UserId,
            .OneSignalPlayerId = _push->GetUserId(),
            .LoginType = loginType,
            .DeviceToken = _push->GetDeviceToken(),
            .AccessToken = _facebook->GetAccessToken().value_or(""),
            .IdentityToken = _apple->GetIdToken()};
}

void WebLogin::OpenSession(LoginType loginType, const WebLoginResponse& answer) const {
    // Comes first, so that the services called below already run with the new token in place.
    _webService->SetWebToken(answer.WebToken);
    RememberUser(loginType, answer);
    OpenKitSession(loginType, answer);
    // The popup's address and the status come from GdprInfo, but the two site addresses come from
    // the kit account in VantorInfo.
    _legalData->InitializeLegalData({.PopupUrl = answer.GdprInfo.PopupUrl,
                                     .PrivacySiteUrl = answer.VantorInfo.GdprPortalUrl,
                                     .CsSiteUrl = answer.VantorInfo.GdprSupportUrl,
                                     .Status = answer.GdprInfo.Status});
    _thirdPartyTracks->TrackUserAuth(answer);
    _deviceTracks->TrackDevice("appsflyer_device_tracking", engine::attribution->InstallId(),
                               std::to_string(BuildInfo::BuildNumber()));
    // Has to follow both InitializeLegalData, which receives the status of this answer, and
    // RememberUser, which would otherwise write the real id over the "0" that ForgetUser stores.
    if (_legalData->GdprState() == GdprState::Deleted) ForgetUser();
}

void WebLogin::RememberUser(LoginType loginType, const WebLoginResponse& answer) const {
    _userModel->IsRateUsActive = answer.IsRateUsActive;
    // A Uid of 0 means that the answer names no user, and the earlier id stays. With 42 the id
    // becomes "42"; with 0 an earlier "17" is kept and saved again below.
    if (answer.UserInfo.Uid != 0) _userModel->UserId = std::to_string(answer.UserInfo.Uid);
    _prefs->DeleteKey(Constants::PrefKeyFbHash);    // first, as only the calls below save the file
    _prefs->SetString(Constants::PrefKeyUserId, _userModel->UserId);
    // Only a real Facebook login is stored here. A test user is not, although the web login names
    // its type "facebook" too.
    if (loginType == LoginType::Facebook) _prefs->SetString(Constants::PrefKeyFbUserId, _userModel->UserId);
}

// Whoever writes to us next from this computer sends its log along.
void WebLogin::ForgetUser() const {
    // Only the stored id is replaced; UserModel keeps its id for the rest of this run.
    constexpr const char* nobody = "0";    // not empty, which would greet the next player as a newcomer
    _prefs->SetString(Constants::PrefKeyUserId, nobody);
    Logger::DeleteLogs();
    engine::crashReports->DeleteReports();
}

void WebLogin::OpenKitSession(LoginType loginType, const WebLoginResponse& answer) const {
    const VantorInfo& account = answer.VantorInfo;
    // The ads preferences and the crash reports take it as text, while the model wraps the number
    // in its own type and Login takes the plain number.
    const std::string kesh = std::to_string(account.Kesh);
    _ads->SetKeshPref(loginType, kesh);
    _ads->SetKeshTokenPref(loginType, account.KeshToken);
    // Fill replaces the whole model, so a field left out here would fall back to its default
    // instead of keeping its last value.
    _vantorModel->Fill({.AppId = account.AppId,
                        .Kesh = Vantor::Orvik::Services::Common::Kesh(account.Kesh),
                        .KeshToken = account.KeshToken,
                        .CsSiteUrl = account.GdprSupportUrl,
                        .PrivacySiteUrl = account.GdprPortalUrl,
                        .PinGenerateUrl = account.GdprPinUrl});
    _crashReports->SetUser(kesh);
    // Runs last, when the model and the crash reports already carry this account.
    _vantorService->Login(account.Kesh, account.KeshToken, answer.UserInfo.Uid);
}

}    // namespace Tessaro
