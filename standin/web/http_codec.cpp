/*
 * Turns raw HTTP bytes into a WebRequest and a WebAnswer back into bytes, without touching a
 * connection. AnswerHttp parses what has come so far; a whole request is unpacked and its query,
 * headers and form are read by ToWebRequest, then the handler answers and ToText writes the
 * response. No state is kept between calls, so the caller must pass the request from its first
 * byte each time.
 */
#include "standin/web/http_codec.h"

#include <zlib.h>

#include <boost/beast/http.hpp>
#include <sstream>

#include "engine/base/text.h"
#include "engine/base/web_text.h"

namespace standin {
namespace {

namespace http = boost::beast::http;

// The text before the first `sign`, and the text behind it.
std::pair<std::string_view, std::string_view> Cut(std::string_view text, char sign) {
    const std::size_t at = text.find(sign);
    if (at == text.npos) return {text, {}};
    return {text.substr(0, at), text.substr(at + 1)};
}

WebRequest::Values ReadForm(std::string_view text) {
    WebRequest::Values values;
    for (const std::string& field : engine::Split(text, "&", /*skipEmpty=*/true)) {
        const auto [name, value] = Cut(field, '=');
        // emplace keeps the first of two fields with the same name: "a=1&a=2" gives 1.
        values.emplace(engine::PercentDecode(name), engine::PercentDecode(value));
    }
    return values;
}

// None when it is broken.
std::optional<std::string> Unzip(std::string packed) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_in = static_cast<uInt>(packed.size());
    // 16 more than the window bits makes zlib expect a gzip header and trailer.
    if (inflateInit2(&stream, 16 + MAX_WBITS) != Z_OK) throw std::bad_alloc();
    std::string text;
    int state = Z_OK;
    // Each round yields at most 16384 bytes, so 40000 come as 16384, 16384 and 7232. When the
    // input ends too early, inflate can't go on and returns Z_BUF_ERROR, which ends the loop too.
    while (state == Z_OK) {
        char piece[16384];
        stream.next_out = reinterpret_cast<Bytef*>(piece);
        stream.avail_out = sizeof piece;
        state = inflate(&stream, Z_NO_FLUSH);
        text.append(piece, sizeof piece - stream.avail_out);
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END) return {};
    return text;
}

// None when its body can't be unpacked.
std::optional<WebRequest> ToWebRequest(http::request<http::string_body> given) {
    WebRequest request;
    request.method = std::string(given.method_string());
    request.target = std::string(given.target());
    const auto [path, query] = Cut(request.target, '?');
    // A plus is a blank only in forms and queries; in a path it stands for itself.
    request.path = engine::PercentDecode(path, /*plusIsBlank=*/false);
    request.query = ReadForm(query);
    for (const auto& field : given)
        request.headers[engine::ToLower(std::string(field.name_string()))] = std::string(field.value());
    request.body = std::move(given.body());
    if (request.Header("content-encoding") == "gzip") {
        auto body = Unzip(std::move(request.body));
        if (!body) return {};
        request.body = std::move(*body);
    }
    // Read after unpacking, since a form may come zipped; a charset may follow the type.
    if (request.Header("content-type").starts_with("application/x-www-form-urlencoded"))
        request.form = ReadForm(request.body);
    return request;
}

std::string ToText(const WebAnswer& answer) {
    http::response<http::string_body> response;
    response.result(static_cast<unsigned>(answer.status));
    response.keep_alive(false);
    if (!answer.body.empty()) response.set(http::field::content_type, answer.type);
    // Set after the type, so a header of the answer can replace it; the length is set last, from
    // the body itself.
    for (const auto& [name, value] : answer.headers) response.set(name, value);
    response.body() = answer.body;
    response.content_length(answer.body.size());
    std::ostringstream text;
    text << response;
    return std::move(text).str();
}

}    // namespace

std::optional<std::string> AnswerHttp(std::string_view request,
                                      const std::function<WebAnswer(const WebRequest&)>& handler) try {
    http::request_parser<http::string_body> parser;
    // Otherwise put stops behind the header, and the body wouldn't be read in this one call.
    parser.eager(true);
    parser.header_limit(1 << 16);    // Boost can't hold longer fields
    parser.body_limit(1 << 26);
    boost::system::error_code error;
    parser.put(boost::asio::buffer(request), error);
    if (error && error != http::error::need_more) return ToText(WebAnswer::Text(400, error.message()));
    if (!parser.is_done()) return {};
    const auto read = ToWebRequest(parser.release());
    return ToText(read ? handler(*read) : WebAnswer::Text(400, "The body can't be unpacked"));
} catch (const std::exception& error) {    // from the parser, which has no limit for the fields behind a chunked body
    return ToText(WebAnswer::Text(400, error.what()));
}

}    // namespace standin
