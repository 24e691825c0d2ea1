#pragma once
#include <string>

#include "engine/base/date_time.h"

namespace Tessaro {

// Reports the steps of the way from the start to the lobby. An empty error code is success.
struct ISumoLogicService {
    virtual ~ISumoLogicService() = default;
    virtual void OnAppStarted(engine::DateTime time, bool isFirstInstall) = 0;    // UTC
    virtual void OnInteractive() = 0;
    virtual void OnLoginStart(const std::string& loginType) = 0;
    virtual void OnVendorLogin(const std::string& vendorName, const std::string& errorCode) = 0;
    virtual void OnWebLogin() = 0;
    virtual void OnWebLoginFail(const std::string& errorCode) = 0;
    virtual void OnGameServerLogin(const std::string& errorCode) = 0;
    virtual void OnMainView() = 0;
    virtual void OnSuccessfulLogin() = 0;
    virtual void OnSocketError(const std::string& errorCode, const std::string& description) = 0;
};

}    // namespace Tessaro
