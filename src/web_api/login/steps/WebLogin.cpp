#include "web_api/login/steps/WebLogin.h"

#include "ads/game/IPeloraService.h"
#include "analytics/game/IDeviceTrackService.h"
#include "analytics/game/IThirdPartyTrackService.h"
#include "engine/device/attribution.h"
#include "lobby/notifications/IRemoteNotificationService.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/ICrashReportService.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "social/facebook/IFacebookService.h"
#include "web_api/data_rights/ILegalDataProvider.h"
#include "web_api/device/IDeviceIdService.h"
#include "web_api/http/IWebService.h"
#include "web_api/kit/IVantorService.h"
#include "web_api/login/IAppleLoginService.h"
#include "web_api/models/VantorModel.h"

namespace Tessaro::WebLogin {
namespace {

void RememberUser(IServiceLocator& locator, LoginType loginType, const WebLoginResponse& answer) {
    UserModel& user = *locator.Require<UserModel>();
    user.IsRateUsActive = answer.IsRateUsActive;
    if (answer.UserInfo.Uid != 0) user.UserId = std::to_string(answer.UserInfo.Uid);
    IPrefs& prefs = *locator.Require<IPrefs>();
    prefs.DeleteKey(Constants::PrefKeyFbHash);    // before the others, which save the file
    prefs.SetString(Constants::PrefKeyUserId, user.UserId);
    if (loginType == LoginType::Facebook) prefs.SetString(Constants::PrefKeyFbUserId, user.UserId);
}

void OpenKitSession(IServiceLocator& locator, LoginType loginType, const WebLoginResponse& answer) {
    const VantorInfo& account = answer.VantorInfo;
    const std::string kesh = std::to_string(account.Kesh);
    IPeloraService& ads = *locator.Require<IPeloraService>();
    ads.SetKeshPref(loginType, kesh);
    ads.SetKeshTokenPref(loginType, account.KeshToken);
    locator.Require<VantorModel>()->Fill({.AppId = account.AppId,
                                          .Kesh = Vantor::Orvik::Services::Common::Kesh(account.Kesh),
                                          .KeshToken = account.KeshToken,
                                          .CsSiteUrl = account.GdprSupportUrl,
                                          .PrivacySiteUrl = account.GdprPortalUrl,
                                          .PinGenerateUrl = account.GdprPinUrl});
    locator.Require<ICrashReportService>()->SetUser(kesh);
    locator.Require<IVantorService>()->Login(account.Kesh, account.KeshToken, answer.UserInfo.Uid);
}

}    // namespace

WebLoginData WhoSignsIn(IServiceLocator& locator, LoginType loginType, const std::string& testUserId) {
    const IRemoteNotificationService& push = *locator.Require<IRemoteNotificationService>();
    const bool isTestUser = loginType == LoginType::TestUser && !testUserId.empty();
    return {.DeviceId = locator.Require<IDeviceIdProviderService>()->DeviceId(),
            .Uid = isTestUser ? testUserId : locator.Require<UserModel>()->UserId,
            .OneSignalPlayerId = push.GetUserId(),
            .LoginType = loginType,
            .DeviceToken = push.GetDeviceToken(),
            .AccessToken = locator.Require<IFacebookService>()->GetAccessToken().value_or(""),
            .IdentityToken = locator.Require<IAppleLoginService>()->GetIdToken()};
}

void OpenSession(IServiceLocator& locator, LoginType loginType, const WebLoginResponse& answer) {
    locator.Require<IWebService>()->SetWebToken(answer.WebToken);
    RememberUser(locator, loginType, answer);
    OpenKitSession(locator, loginType, answer);
    locator.Require<ILegalDataProvider>()->InitializeLegalData({.PopupUrl = answer.GdprInfo.PopupUrl,
                                                                .PrivacySiteUrl = answer.VantorInfo.GdprPortalUrl,
                                                                .CsSiteUrl = answer.VantorInfo.GdprSupportUrl,
                                                                .Status = answer.GdprInfo.Status});
    locator.Require<IThirdPartyTrackService>()->TrackUserAuth(answer);
    locator.Require<IDeviceTrackService>()->TrackDevice("appsflyer_device_tracking", engine::attribution->InstallId(),
                                                        std::to_string(BuildInfo::BuildNumber()));
}

}    // namespace Tessaro::WebLogin
