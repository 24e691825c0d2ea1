#pragma once
#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/base/date_time.h"
#include "engine/json/lenient_json.h"
#include "web_api/http/WebError.h"

namespace Tessaro {

class WebRequest;
class UploadFileRequest;

struct IHttpService {
    virtual ~IHttpService() = default;
    virtual const std::string& WebToken() const = 0;    // goes with every request once the web login has set it
    virtual void SetWebToken(std::string token) = 0;
};

// The game backend. One of the two callbacks is called, on the main thread and never inside the call; either may be
// null.
class IWebService : public IHttpService {
public:
    using Failure = std::function<void(const WebError&)>;
    static constexpr engine::TimeSpan DefaultTimeOut{10 * engine::TimeSpan::TicksPerSecond};

    template <class TAnswer>
    void SendRequest(const std::shared_ptr<WebRequest>& request, std::function<void(const TAnswer&)> onSuccess,
                     Failure onFailure, engine::TimeSpan timeOut = DefaultTimeOut) {
        Send(
            request,
            [onSuccess = std::move(onSuccess)](const std::string& answer) {
                const TAnswer record = engine::ReadLenientJson<TAnswer>(answer);
                if (onSuccess) onSuccess(record);
            },
            std::move(onFailure), timeOut);
    }
    virtual void UploadFileAsync(const std::shared_ptr<UploadFileRequest>& request, std::function<void(bool)> onSuccess,
                                 Failure onFailure) = 0;
    virtual std::string GetHttpHost() const = 0;

protected:
    // An exception from `onAnswer` counts as a failure.
    virtual void Send(const std::shared_ptr<WebRequest>& request,
                      std::function<void(const std::string& answer)> onAnswer, Failure onFailure,
                      engine::TimeSpan timeOut) = 0;
};

}    // namespace Tessaro
