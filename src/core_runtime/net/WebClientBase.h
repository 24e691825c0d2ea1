#pragma once
#include "core_runtime/net/WebRequestBase.h"

namespace Vantor::Core::Net {

// Makes requests, and raises its events for all of them, once each. Made with std::make_shared. A disposed one makes
// none.
class WebClientBase : public WebEvents, public std::enable_shared_from_this<WebClientBase> {
public:
    using Hook = std::function<void(WebRequestBase&)>;
    using Parameters = std::vector<std::pair<std::string, std::string>>;

    virtual ~WebClientBase() = default;

    std::shared_ptr<WebRequestBase> CreateRequest(const std::string& url, WebMethod method);

    // With a form.
    std::shared_ptr<WebRequestBase> CreateRequest(const std::string& url, WebMethod method,
                                                  const Parameters& parameters);
    std::shared_ptr<WebRequestBase> CreateRequest(const std::string& url, const Parameters& fields) {
        return CreateRequest(url, WebMethod::Post, fields);
    }
    std::shared_ptr<WebRequestBase> CreateRequest(WebMethod method, const std::string& url, engine::Bytes body = {});

    virtual std::string EncodeForm(const Parameters& parameters) const;    // the body of a form

    // May change each request right before it is sent.
    virtual const Hook& RewriteHook() const { return _rewriteHook; }
    virtual void SetRewriteHook(Hook hook) { _rewriteHook = std::move(hook); }

    bool HoldCompletion() const { return _holdCompletion; }    // for the requests made from now on
    void SetHoldCompletion(bool hold) { _holdCompletion = hold; }

    virtual void Dispose() { _disposed = true; }

protected:
    virtual std::shared_ptr<WebRequestBase> MakeRequest(const std::string& url, WebMethod method) = 0;
    bool IsLive() const;    // false once disposed, which it reports

private:
    Hook _rewriteHook;
    bool _holdCompletion = false, _disposed = false;
};

}    // namespace Vantor::Core::Net
