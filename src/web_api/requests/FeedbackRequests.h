#pragma once
#include <string>
#include <utility>

#include "engine/base/bytes.h"
#include "lobby/models/FeedbackModel.h"
#include "web_api/http/WebUrlBuilder.h"
#include "web_api/requests/BackendRequest.h"

namespace Tessaro {

struct FeedbackRequest : BackendRequest {
    FeedbackRequest(const std::string& uid, const FeedbackModel& feedback);
    WebUrlBuilder GetUrlBuilder(const std::string& baseUrl) const override;
};

// Uploads a file to an address from the answer to a FeedbackRequest.
class AwsUploadRequest : public UploadFileRequest {
public:
    AwsUploadRequest(std::string url, engine::Bytes payload, std::string contentType)
        : _url(std::move(url)), _payload(std::move(payload)), _contentType(std::move(contentType)) {}

    HttpMethod Method() const override { return HttpMethod::Put; }
    Tessaro::ParameterEncoding ParameterEncoding() const override { return Tessaro::ParameterEncoding::UrlEncode; }
    std::string EndPoint() const override { return _url; }
    const engine::Bytes& Payload() const override { return _payload; }
    std::string ContentType() const override { return _contentType; }

private:
    const std::string _url;
    const engine::Bytes _payload;
    const std::string _contentType;
};

}    // namespace Tessaro
