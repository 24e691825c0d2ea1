#include "core_runtime/net/WebClientBase.h"

#include "core_runtime/results/Preconditions.h"
#include "engine/base/web_text.h"

namespace Vantor::Core::Net {

bool WebClientBase::IsLive() const { return ErrorHandling::Preconditions::False(_disposed, "disposed"); }

std::shared_ptr<WebRequestBase> WebClientBase::CreateRequest(const std::string& url, WebMethod method) {
    if (!IsLive()) return nullptr;
    const auto request = MakeRequest(url, method);
    if (!request) return nullptr;
    request->SetHoldCompletion(_holdCompletion);
    request->_client = weak_from_this();
    return request;
}

std::shared_ptr<WebRequestBase> WebClientBase::CreateRequest(const std::string& url, WebMethod method,
                                                             const Parameters& parameters) {
    const auto request = CreateRequest(url, method);
    if (!request) return nullptr;
    request->SetText(EncodeForm(parameters));
    request->Headers()["Content-Type"] = "application/x-www-form-urlencoded";
    return request;
}

std::shared_ptr<WebRequestBase> WebClientBase::CreateRequest(WebMethod method, const std::string& url,
                                                             engine::Bytes body) {
    const auto request = CreateRequest(url, method);
    if (request) request->SetBytes(std::move(body));
    return request;
}

std::string WebClientBase::EncodeForm(const Parameters& parameters) const { return engine::EncodeForm(parameters); }

}    // namespace Vantor::Core::Net
