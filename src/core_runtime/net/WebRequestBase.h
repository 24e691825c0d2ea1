#pragma once
#include "core_runtime/net/WebResult.h"
#include "engine/async/task.h"
#include "engine/base/date_time.h"
#include "engine/base/event.h"

namespace Vantor::Core::Net {

struct WebRequestEventArgs {
    std::optional<WebResult> Result;    // none when the request has only started
    std::shared_ptr<WebRequestBase> Request;

    std::shared_ptr<IWebResponse> Response() const { return Result ? Result->Response : nullptr; }
};

struct WebEvents {
    engine::SharedEvent<const WebRequestEventArgs&> OnRequestStarted, OnError, OnSuccess;
};

// One request, made by a client and sent once. It lives until it has ended, also when nobody holds it.
class WebRequestBase : public WebEvents, public std::enable_shared_from_this<WebRequestBase> {
public:
    // What is sent. A request that wraps another one shares it.
    struct Content {
        std::string Url;
        WebMethod Method = WebMethod::Get;
        TextMap Headers = {};
        engine::Bytes Bytes = {};
        engine::TimeSpan TimeoutTimeSpan = {};            // for all of it; zero is none
        engine::TimeSpan ProgressTimeoutTimeSpan = {};    // without any progress; zero is none
        bool HoldCompletion = false;                      // for tests: delays the outcome until this is cleared
    };

    virtual ~WebRequestBase() = default;

    virtual engine::Task<WebResult> Send() = 0;
    virtual bool HasSent() const = 0;
    virtual engine::TimeSpan AgeTimeSpan() const = 0;    // since it was sent
    virtual float Progress() const = 0;                  // 0 to 1
    virtual float UploadProgress() const = 0;
    virtual void Dispose() = 0;    // cancels what is under way

    const std::string& Url() const { return _content->Url; }
    void SetUrl(std::string url) { _content->Url = std::move(url); }
    WebMethod Method() const { return _content->Method; }
    void SetMethod(WebMethod method) { _content->Method = method; }
    TextMap& Headers() const { return _content->Headers; }
    engine::TimeSpan TimeoutTimeSpan() const { return _content->TimeoutTimeSpan; }
    void SetTimeoutTimeSpan(engine::TimeSpan time) { _content->TimeoutTimeSpan = time; }
    engine::TimeSpan ProgressTimeoutTimeSpan() const { return _content->ProgressTimeoutTimeSpan; }
    void SetProgressTimeoutTimeSpan(engine::TimeSpan time) { _content->ProgressTimeoutTimeSpan = time; }
    const engine::Bytes& Bytes() const { return _content->Bytes; }
    void SetBytes(engine::Bytes bytes) { _content->Bytes = std::move(bytes); }
    std::string Text() const;
    void SetText(std::string_view text) { _content->Bytes = engine::ToBytes(text); }
    bool HoldCompletion() const { return _content->HoldCompletion; }
    void SetHoldCompletion(bool hold) { _content->HoldCompletion = hold; }

    std::string ToString() const;    // with headers and payload: not for logs

protected:
    explicit WebRequestBase(Content content) : _content(std::make_shared<Content>(std::move(content))) {}
    explicit WebRequestBase(const std::shared_ptr<WebRequestBase>& original) : _content(original->_content) {}

    // These raise the event of the client first, then that of the request.
    void RaiseStarted() { Raise(&WebEvents::OnRequestStarted, {{}, shared_from_this()}); }
    void RaiseEnded(const WebResult& result) {
        Raise(result.PeekSuccessful() ? &WebEvents::OnSuccess : &WebEvents::OnError, {result, shared_from_this()});
    }

private:
    friend class WebClientBase;
    void Raise(engine::SharedEvent<const WebRequestEventArgs&> WebEvents::* event,
               const WebRequestEventArgs& args) const;

    const std::shared_ptr<Content> _content;
    std::weak_ptr<WebEvents> _client;
};

}    // namespace Vantor::Core::Net
