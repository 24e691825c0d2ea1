#include "web_api/events/feedback/AwsUploadEvent.h"

#include <utility>

#include "web_api/http/IWebService.h"
#include "web_api/http/WebError.h"
#include "web_api/requests/FeedbackRequests.h"

namespace Tessaro {

static const char* ContentTypeOf(UploadFileType type) {
    switch (type) {
        case UploadFileType::Image: return "image/jpeg";
        case UploadFileType::Log: return "text/plain; charset=utf-8";
    }
    return "";
}

AwsUploadEvent::AwsUploadEvent(std::shared_ptr<IWebService> webService, UploadFile file,
                               std::function<void(bool)> onCompleted)
    : _webService(std::move(webService))
    , _request(std::make_shared<AwsUploadRequest>(std::move(file.Url), std::move(file.Bytes), ContentTypeOf(file.Type)))
    , _onCompleted(std::move(onCompleted)) {}

void AwsUploadEvent::Execute() {
    if (++_attempts > MaxAttempts) return _onCompleted(false);
    const auto self = std::static_pointer_cast<AwsUploadEvent>(shared_from_this());
    _webService->UploadFileAsync(
        _request,
        [self](bool isAccepted) {
            if (isAccepted) self->_onCompleted(true);
            else self->Execute();
        },
        [self](const WebError&) { self->Execute(); });
}

}    // namespace Tessaro
