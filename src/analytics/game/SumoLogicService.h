#pragma once
#include "analytics/game/ISumoLogicService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class IWebService;
class KovelaDeviceInfo;
struct SumoTrackData;

// Sends each step to the log collector and waits for no answer. Once the home screen was seen it sends nothing more.
class SumoLogicService : public ISumoLogicService {
public:
    explicit SumoLogicService(IServiceLocator& locator);

    void OnAppStarted(engine::DateTime time, bool isFirstInstall) override;
    void OnInteractive() override;
    void OnLoginStart(const std::string& loginType) override;
    void OnVendorLogin(const std::string& vendorName, const std::string& errorCode) override;
    void OnWebLogin() override;
    void OnWebLoginFail(const std::string& errorCode) override;
    void OnGameServerLogin(const std::string& errorCode) override;
    void OnMainView() override;
    void OnSuccessfulLogin() override;
    void OnSocketError(const std::string& errorCode, const std::string& description) override;

private:
    void Send(SumoTrackData step) const;
    void Send(SumoTrackData step, engine::DateTime time) const;

    const std::shared_ptr<IWebService> _webService;
    const std::shared_ptr<KovelaDeviceInfo> _deviceInfo;
    engine::DateTime _coldStartTime;
    std::string _sessionId, _userType;
    bool _isWebLoginCompleted = false, _isGameServerLoginCompleted = false, _isFunnelCompleted = false;
};

// Takes the place of SumoLogicService from the seventh start of a version on.
class WebGLSumoLogicService : public ISumoLogicService {
public:
    void OnAppStarted(engine::DateTime, bool) override {}
    void OnInteractive() override {}
    void OnLoginStart(const std::string&) override {}
    void OnVendorLogin(const std::string& vendorName, const std::string& errorCode) override;
    void OnWebLogin() override {}
    void OnWebLoginFail(const std::string&) override {}
    void OnGameServerLogin(const std::string&) override {}
    void OnMainView() override {}
    void OnSuccessfulLogin() override {}
    void OnSocketError(const std::string&, const std::string&) override {}
};

}    // namespace Tessaro
