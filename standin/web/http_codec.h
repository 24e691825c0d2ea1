#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "standin/web/web_messages.h"

namespace standin {

// Turns the bytes of an HTTP request into those of its answer. It never touches a socket: the library's own server
// takes a thread for each connection, waits by the system's clock and is slow to stop.
class HttpCodec {
public:
    using Handler = std::function<WebAnswer(const WebRequest&)>;

    HttpCodec();
    ~HttpCodec();

    // None while the request isn't whole. Bytes that are no HTTP are refused without a call of the handler.
    std::optional<std::string> Answer(std::string_view request, const Handler& handler);

private:
    class Library;
    std::unique_ptr<Library> _library;
};

}    // namespace standin
