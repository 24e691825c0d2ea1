#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/async/task.h"
#include "engine/base/bytes.h"

namespace engine {

// One request to a web server. It runs off the main thread; its answer can be read from early in a later frame on.
// Lives until its transfer ends, also when nobody holds it; Dispose cancels it in silence. Main thread only.
class HttpRequest {
public:
    HttpRequest(std::string method, std::string address);    // GET POST PUT DELETE PATCH
    HttpRequest(HttpRequest&&) noexcept = default;
    HttpRequest& operator=(HttpRequest&&) noexcept = default;

    void SetHeader(std::string_view name, std::string_view value);    // replaces it; a line break fails the request
    void SetBody(Bytes body);
    void SetForm(const std::vector<std::pair<std::string, std::string>>& fields);    // body and content type of a form
    void SetTimeout(int seconds);        // for the whole request, by the real time of the clock; 0 is none
    void AllowPlainHttp();               // else https only
    void SetLimit(std::size_t bytes);    // of the answer; 64 MB unless set

    Task<> Send();    // ends on the main thread, and never fails: see Error

    bool IsDone() const;
    int Status() const;                          // 0 without a whole answer
    std::optional<std::string> Error() const;    // texts as in web_thread.cpp; set for status 400 and above, too
    const std::vector<std::pair<std::string, std::string>>& Headers() const;    // of the answer
    std::optional<std::string> Header(std::string_view name) const;             // in any letter case
    const Bytes& Body() const;
    std::string Text() const;
    float UploadProgress() const;      // 0 to 1
    float DownloadProgress() const;    // grows also while the length is unknown
    void Dispose();

private:
    struct Transfer;
    std::shared_ptr<Transfer> _transfer;
};

// For tests and private networks: certificates to trust from the next request on. HTTP trusts the system's own as well,
// web sockets don't.
void TrustCertificates(const std::string& pemFile);
const std::string& TrustedCertificates();    // the file, or empty

}    // namespace engine
