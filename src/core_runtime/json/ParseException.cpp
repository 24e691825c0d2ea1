/*
 * Finds the line, column and surrounding text of a position, for use in parse errors.
 */
#include "core_runtime/json/ParseException.h"

#include <algorithm>

#include "engine/base/format.h"
#include "engine/base/text.h"

namespace Vantor::Core::JsonUtil {

TextLocation TextLocation::Create(std::string_view text, int start, int position, int contextLength) {
    const std::u16string units = engine::ToUtf16(text);
    // Position is limited first, as it is the upper bound for start.
    position = std::clamp(position, 0, static_cast<int>(units.size()));
    start = std::clamp(start, 0, position);
    TextLocation location;
    location.Text = text;
    location.Position = position;
    for (int at = start; at < position; ++at) {
        const bool newLine = units[at] == '\n';
        location.Line += newLine;
        location.Column = newLine ? 0 : location.Column + 1;
    }
    // For "abcdef" with start 0, position 3 and contextLength 2, from is 1 and to is 5, which
    // gives "bc^de". At the end of the text no mark is set.
    const int from = std::max(position - contextLength, start);
    const int to = std::min(position + contextLength, static_cast<int>(units.size()));
    std::u16string context = units.substr(from, to - from);
    if (position < to) context.insert(position - from, 1, '^');
    // Keeps the context on a single line.
    std::ranges::replace_if(context, [](char16_t unit) { return unit == '\n' || unit == '\t'; }, ' ');
    location.Context = engine::FromUtf16(context);
    return location;
}

std::string TextLocation::ToString() const { return engine::Format("({0},{1}) {2}", Column, Line, Context); }

}    // namespace Vantor::Core::JsonUtil
