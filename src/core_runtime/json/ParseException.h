#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

namespace Vantor::Core::JsonUtil {

// A place in a text, in 16-bit units; lines and columns count from zero.
struct TextLocation {
    std::string Text;
    int Position = 0, Column = 0, Line = 0;
    std::string Context;    // what stands around it, with "^" at the place

    static TextLocation Create(std::string_view text, int start, int position, int contextLength);
    std::string ToString() const;
};

class ParseException : public std::runtime_error {
public:
    ParseException(const std::string& message, TextLocation location, std::string lastToken)
        : std::runtime_error(message), Location(std::move(location)), LastToken(std::move(lastToken)) {}

    TextLocation Location;
    std::string LastToken;
};

}    // namespace Vantor::Core::JsonUtil
