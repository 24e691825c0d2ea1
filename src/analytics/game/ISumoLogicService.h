#pragma once
#include <string>

#include "engine/base/date_time.h"

namespace Tessaro {

// Reports the steps of the way from the start to the lobby. An empty error code is success.
struct ISumoLogicService {
    using Text = const std::string&;
    virtual ~ISumoLogicService() = default;
    virtual void OnAppStarted(engine::DateTime time, bool isFirstInstall) = 0;    // UTC
    virtual void OnInteractive() = 0;
    virtual void OnLoginStart(Text loginType) = 0;
    virtual void OnVendorLogin(Text vendorName, Text errorCode) = 0;
    virtual void OnWebLogin() = 0;
    virtual void OnWebLoginFail(Text errorCode) = 0;
    virtual void OnGameServerLogin(Text errorCode) = 0;
    virtual void OnMainView() = 0;
    virtual void OnSuccessfulLogin() = 0;
    virtual void OnSocketError(Text errorCode, Text description) = 0;
};

}    // namespace Tessaro
