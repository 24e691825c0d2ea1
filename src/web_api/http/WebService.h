#pragma once
#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "core_runtime/net/NetSettings.h"
#include "core_runtime/net/WebClientBase.h"
#include "engine/base/date_time.h"
#include "shell/locator/IServiceLocator.h"
#include "web_api/http/IWebService.h"
#include "web_api/http/WebRequest.h"

namespace Tessaro {

// The client of the game backend. Addresses are https, or plain http to this machine. Main thread only.
class WebService : public IWebService, public IClearable {
public:
    explicit WebService(std::shared_ptr<const Vantor::Core::Net::NetSettings> settings);

    const std::string& WebToken() const override { return _webToken; }
    void SetWebToken(std::string token) override { _webToken = std::move(token); }
    void UploadFileAsync(const std::shared_ptr<UploadFileRequest>& request, std::function<void(bool)> onSuccess,
                         Failure onFailure) override;
    std::string GetHttpHost() const override;
    void Clear() override { _webToken.clear(); }

protected:
    void Send(const std::shared_ptr<WebRequest>& request, std::function<void(const std::string& answer)> onAnswer,
              Failure onFailure, engine::TimeSpan timeOut) override;

private:
    using Transfer = Vantor::Core::Net::WebRequestBase;

    std::shared_ptr<Transfer> MakeTransfer(const WebRequest& request) const;
    void AddWebToken(const WebRequest& request, Transfer& transfer) const;

    const std::shared_ptr<Vantor::Core::Net::WebClientBase> _webClient;
    std::string _webToken;
};

}    // namespace Tessaro
