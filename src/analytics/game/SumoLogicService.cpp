#include "analytics/game/SumoLogicService.h"

#include "engine/base/clock.h"
#include "engine/base/guid.h"
#include "engine/base/number_text.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "shell/logging/Logger.h"
#include "web_api/http/IWebService.h"
#include "web_api/requests/SumoTrackRequest.h"
#include "web_api/responses/WebLoginResponse.h"

namespace Tessaro {

static const char* ResultOfStep(const std::string& errorCode) { return errorCode.empty() ? "success" : "error"; }

static SumoTrackData::OptionalText UnlessEmpty(const std::string& text) {
    return text.empty() ? SumoTrackData::OptionalText() : text;
}

SumoLogicService::SumoLogicService(IServiceLocator& locator)
    : _webService(locator.Require<IWebService>()), _deviceInfo(locator.Require<KovelaDeviceInfo>()) {}

void SumoLogicService::OnAppStarted(engine::DateTime time, bool isFirstInstall) {
    _coldStartTime = time;
    _sessionId = engine::Guid::Random().ToText();
    _userType = isFirstInstall ? "new" : "existing";
    Send({.Counter = "game_launch", .Step = "1"}, time);
}

void SumoLogicService::OnInteractive() { Send({.Counter = "login_screen", .Step = "2"}); }

void SumoLogicService::OnLoginStart(const std::string& loginType) {
    Send({.Counter = "login_click", .Step = "3", .LoginMethod = loginType});
}

void SumoLogicService::OnVendorLogin(const std::string& vendorName, const std::string& errorCode) {
    if (_isWebLoginCompleted) return;
    Send({.Counter = "vendor_login",
          .Step = "4",
          .Result = ResultOfStep(errorCode),
          .ErrorCode = UnlessEmpty(errorCode),
          .VendorName = vendorName});
}

void SumoLogicService::OnWebLogin() {
    if (!std::exchange(_isWebLoginCompleted, true)) Send({.Counter = "php_login", .Step = "5", .Result = "success"});
}

void SumoLogicService::OnWebLoginFail(const std::string& errorCode) {
    Send({.Counter = "php_login", .Step = "5", .Result = "error", .ErrorCode = UnlessEmpty(errorCode)});
}

void SumoLogicService::OnGameServerLogin(const std::string& errorCode) {
    if (errorCode.empty() && std::exchange(_isGameServerLoginCompleted, true)) return;
    Send(
        {.Counter = "java_login", .Step = "6", .Result = ResultOfStep(errorCode), .ErrorCode = UnlessEmpty(errorCode)});
}

void SumoLogicService::OnMainView() {
    Send({.Counter = "lobby_seen", .Step = "7"});
    _isFunnelCompleted = true;
}

void SumoLogicService::OnSuccessfulLogin() {
    const double seconds = (engine::clock.UtcNow() - _coldStartTime).TotalSeconds();
    Send({.Counter = "login_time", .Step = "8", .Result = engine::NumberText(seconds)});
}

void SumoLogicService::OnSocketError(const std::string& errorCode, const std::string& description) {
    Send({.Counter = "socket_error", .Result = errorCode, .ErrorCode = description});
}

void SumoLogicService::Send(SumoTrackData step) const { Send(std::move(step), engine::clock.UtcNow()); }

void SumoLogicService::Send(SumoTrackData step, engine::DateTime time) const {
    if (_isFunnelCompleted) return;
    step.Timestamp = time.ToText();
    step.OS = _deviceInfo->OperatingSystem();
    step.DeviceName = _deviceInfo->DeviceModel();
    step.ConnectionType = _deviceInfo->ConnectionType();
    step.DeviceId = _deviceInfo->AndroidId();
    step.Session = _sessionId;
    step.BuildNumber = std::to_string(BuildInfo::BuildNumber());
    step.UserType = _userType;
    if (const double elapsed = (time - _coldStartTime).TotalSeconds(); elapsed >= 1)
        step.Cumulative = engine::NumberText(elapsed, "", engine::Culture::Current());
    _webService->SendRequest<WebResponse>(std::make_shared<SumoTrackRequest>(step), /*onSuccess=*/nullptr,
                                          /*onFailure=*/nullptr);
}

void WebGLSumoLogicService::OnVendorLogin(const std::string& vendorName, const std::string& errorCode) {
    Logger::Info("[WebGLSumoLogicService] {0} : {1}", vendorName, errorCode);
}

}    // namespace Tessaro
