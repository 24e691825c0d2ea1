#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <utility>

namespace Vantor::Core::Util {

// Encodes texts for addresses, HTML and headers. An application may install one of its own.
class HttpEncoder {
public:
    virtual ~HttpEncoder() = default;

    static const std::shared_ptr<HttpEncoder>& Default();
    static std::shared_ptr<HttpEncoder> Current();
    static void SetCurrent(std::shared_ptr<HttpEncoder> encoder);    // throws std::invalid_argument for null

    virtual std::string UrlEncode(std::string_view bytes) const;       // for a query: a blank becomes "+"
    virtual std::string UrlPathEncode(std::string_view text) const;    // "?" and "%" stay
    virtual std::string HtmlEncode(std::string_view text) const;
    virtual std::string HtmlAttributeEncode(std::string_view text) const;
    virtual std::string HtmlDecode(std::string_view text) const;
    virtual std::pair<std::string, std::string> HeaderNameValueEncode(std::string_view name,
                                                                      std::string_view value) const;

    static bool NotEncoded(char c) { return std::string_view("!()*-._").find(c) != std::string_view::npos; }
};

}    // namespace Vantor::Core::Util
