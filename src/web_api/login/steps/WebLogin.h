/*
 * Covers both sides of the web login: WhoSignsIn builds the data for the request, and OpenSession
 * takes the answer once the server has accepted it. The object keeps no login state of its own, so
 * its methods are const and the changes land in the shared services. The login type passed to both
 * calls should be the same, because it decides what is sent and what is stored.
 */
#pragma once
#include <memory>
#include <string>

#include "shell/locator/IServiceLocator.h"
#include "web_api/requests/AccountRequests.h"
#include "web_api/responses/WebLoginResponse.h"

namespace Tessaro {

// Declarations are enough for these types, as the class only holds shared pointers to them; the
// code that calls them includes the full headers.
struct IAppleLoginService;
struct ICrashReportService;
struct IDeviceIdProviderService;
struct IDeviceTrackService;
struct IFacebookService;
struct ILegalDataProvider;
struct IPeloraService;
class IPrefs;
struct IRemoteNotificationService;
struct IThirdPartyTrackService;
struct IVantorService;
class IWebService;
class UserModel;
struct VantorModel;

// Puts together what the web login is sent, and passes its answer to the services that need it.
class WebLogin {
public:
    explicit WebLogin(IServiceLocator& locator);

    // Reads the services anew on each call, so a token that arrived since the last attempt is
    // included.
    WebLoginData WhoSignsIn(LoginType loginType, const std::string& testUserId) const;
    void OpenSession(LoginType loginType, const WebLoginResponse& answer) const;

private:
    void RememberUser(LoginType loginType, const WebLoginResponse& answer) const;
    void ForgetUser() const;
    void OpenKitSession(LoginType loginType, const WebLoginResponse& answer) const;

    const std::shared_ptr<IWebService> _webService;
    const std::shared_ptr<IDeviceIdProviderService> _deviceId;
    const std::shared_ptr<IRemoteNotificationService> _push;
    const std::shared_ptr<IFacebookService> _facebook;
    const std::shared_ptr<IAppleLoginService> _apple;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<IPeloraService> _ads;
    const std::shared_ptr<VantorModel> _vantorModel;
    const std::shared_ptr<ICrashReportService> _crashReports;
    const std::shared_ptr<IVantorService> _vantorService;
    const std::shared_ptr<ILegalDataProvider> _legalData;
    const std::shared_ptr<IThirdPartyTrackService> _thirdPartyTracks;
    const std::shared_ptr<IDeviceTrackService> _deviceTracks;
};

}    // namespace Tessaro
