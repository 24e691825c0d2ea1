#pragma once
#include "core_runtime/net/WebClientBase.h"
#include "core_runtime/platform/DeviceInfoBase.h"
#include "sdk_services/common/ServiceClientCommon.h"

namespace Vantor::Orvik::Services::Common {

// Sends the calls over HTTP, with the backend's headers, compression and time-out, and notices a refused token.
class ServiceClient : public ServiceClientCommon {
public:
    // A null `deviceInfo` means DeviceInfo::Instance(). If another argument is null, the client is disposed from the
    // start.
    ServiceClient(std::shared_ptr<Core::Net::WebClientBase> webClient, std::shared_ptr<const ServicesSettings> settings,
                  std::shared_ptr<Core::Platform::DeviceInfoBase> deviceInfo = {});

    engine::Task<TextResult> DoRequest(ServiceCall call) override;
    engine::Task<TextResult> DoSimpleRequest(ServiceCall call) override;
    std::shared_ptr<const ServicesSettings> Settings() const override { return IsLive() ? _settings : nullptr; }

    // Whether the backend refused the session's token with this answer, which may be null.
    static bool IsSessionRefusal(const Core::Net::IWebResponse* response);

    // The request as a shell command, with its secrets hidden.
    static std::string CurlCall(const Core::Net::WebRequestBase& request, const std::optional<std::string>& body,
                                bool includeProgramName);

private:
    const ServicesSettings& SettingsOf(const ServiceCall& call) const;
    std::shared_ptr<Core::Net::WebRequestBase> MakeRequest(const ServiceCall& call) const;
    void HandleServiceSessionReady();
    void CheckSessionExpiry(std::int32_t requestId, const TextResult& result);

    const std::shared_ptr<Core::Platform::DeviceInfoBase> _deviceInfo;
    const std::shared_ptr<Core::Net::WebClientBase> _webClient;
    const std::shared_ptr<const ServicesSettings> _settings;
    std::atomic<std::int32_t> _currentRequestId = 0;
    std::atomic<std::int32_t> _sessionRestoredRequestId = -1;    // earlier requests were of an earlier token
    std::atomic<bool> _isSessionValid = false;
    engine::Subscription _onReady;
};

}    // namespace Vantor::Orvik::Services::Common
