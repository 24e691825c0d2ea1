#include "standin/web/http_codec.h"

#include <httplib.h>

namespace standin {
namespace {

class BytesStream final : public httplib::Stream {
public:
    explicit BytesStream(std::string_view input) : _input(input) {}

    bool is_readable() const override { return true; }
    bool is_writable() const override { return true; }
    ssize_t read(char* bytes, std::size_t size) override {
        ranDry = ranDry || _input.empty();
        const std::size_t count = _input.copy(bytes, size);
        _input.remove_prefix(count);
        return ranDry ? -1 : static_cast<ssize_t>(count);
    }
    ssize_t write(const char* bytes, std::size_t size) override {
        output.append(bytes, size);
        return static_cast<ssize_t>(size);
    }
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return 0; }

    std::string output;
    bool ranDry = false;

private:
    std::string_view _input;
};

WebRequest ToWebRequest(const httplib::Request& given, std::string body) {
    WebRequest request;
    request.method = given.method;
    request.target = given.target;
    request.path = given.path;
    request.query = {given.params.begin(), given.params.end()};
    request.body = std::move(body);
    for (const auto& [givenName, value] : given.headers) {
        std::string name = givenName;
        for (char& letter : name)
            if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
        request.headers[name] = value;
    }
    if (request.Header("content-type").starts_with("application/x-www-form-urlencoded")) {
        httplib::Params form;
        httplib::detail::parse_query_text(request.body, form);
        request.form = {form.begin(), form.end()};
    }
    return request;
}

}    // namespace

class HttpCodec::Library : httplib::Server {
public:
    // Bodies come through a reader, since the library would refuse a form of more than 8 kB.
    Library() {
        const HandlerWithContentReader withBody = [this](const httplib::Request& request, httplib::Response& response,
                                                         const httplib::ContentReader& read) {
            std::string body;
            if (read([&body](const char* bytes, std::size_t size) { return body.append(bytes, size), true; }))
                Handle(ToWebRequest(request, std::move(body)), response);
            else response.status = 400;
        };
        Post(".*", withBody).Put(".*", withBody).Patch(".*", withBody).Delete(".*", withBody);
        Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
            Handle(ToWebRequest(request, ""), response);
        });
    }

    std::optional<std::string> Answer(std::string_view request, const HttpCodec::Handler& handler) {
        BytesStream stream(request);
        bool isClosed = false;
        _handler = &handler;
        process_request(stream, true, isClosed, nullptr);
        if (stream.ranDry) return {};
        return std::move(stream.output);
    }

private:
    void Handle(const WebRequest& request, httplib::Response& response) const {
        const WebAnswer answer = (*_handler)(request);
        response.status = answer.status;
        if (!answer.body.empty()) response.set_content(answer.body, answer.type);
        for (const auto& [name, value] : answer.headers) response.set_header(name, value);
    }

    const HttpCodec::Handler* _handler = nullptr;
};

HttpCodec::HttpCodec() : _library(std::make_unique<Library>()) {}

HttpCodec::~HttpCodec() = default;

std::optional<std::string> HttpCodec::Answer(std::string_view request, const Handler& handler) {
    return _library->Answer(request, handler);
}

}    // namespace standin
