#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core_runtime/json/JsonToken.h"
#include "engine/base/value.h"

namespace Vantor::Core::JsonUtil {

// Reads one value from the start of a text; a broken text gives none. A strict parser throws where the text ends too
// early, and for numbers and escapes that it can't read; "1e5" is one, as it has no point.
class ObjectParser {
public:
    ObjectParser(std::string_view text, bool strict) : _text(text), _strict(strict) {}
    engine::Value Parse() { return ParseValue(NextToken()); }

private:
    engine::Value ParseValue(JsonToken token);
    engine::Value ParseObject();
    engine::Value ParseArray();
    engine::Value ParseNumber();
    std::optional<std::string> ParseString();

    JsonToken NextToken();
    std::string_view NextWord();
    engine::Value GiveUp();

    std::string_view _text;
    bool _strict;
    std::size_t _at = 0;
    int _depth = 0;
    bool _isBroken = false;
};

}    // namespace Vantor::Core::JsonUtil
