#pragma once
#include "web_api/http/IWebService.h"

namespace fakes {

// Takes every request and never answers: for screens that a test opens without a web login.
class SilentBackend : public Tessaro::IWebService {
public:
    const std::string& WebToken() const override { return _token; }
    void SetWebToken(std::string token) override { _token = std::move(token); }
    void UploadFileAsync(const std::shared_ptr<Tessaro::UploadFileRequest>&, std::function<void(bool)>,
                         Failure) override {}
    std::string GetHttpHost() const override { return {}; }

private:
    void Send(const std::shared_ptr<Tessaro::WebRequest>&, std::function<void(const std::string&)>, Failure,
              engine::TimeSpan) override {}

    std::string _token;
};

}    // namespace fakes
