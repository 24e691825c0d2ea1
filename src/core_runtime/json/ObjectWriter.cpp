/*
 * Writes a value as JSON in small steps, with a stack of levels in place of recursion, so that a
 * caller can pause between any two calls of Next. Write puts out a simple value at once, but for a
 * list or map it only opens the bracket and pushes a level. Next then works on the innermost level
 * until a value is complete, and End closes the level when its content is used up.
 */
#include "core_runtime/json/ObjectWriter.h"

#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/json/json_text.h"

namespace Vantor::Core::JsonUtil {

// For [1,2] the calls add "[1", then ",2", then "]" with Done. A simple root is written and Done
// in the first call.
ObjectWriter::Step ObjectWriter::Next() {
    if (!_begun) {
        _begun = true;
        Write(_root);
    }
    while (!_levels.empty()) {
        Level& level = _levels.back();
        // Compared before each access, as the index below is only valid for the size the level was
        // opened with.
        if (level.size != level.Size()) {
            // Takes back the count made on opening, or the maps around it would be indented too
            // deeply.
            _openObjects -= level.members != nullptr;
            _levels.pop_back();
            return Step::Changed;
        }
        if (level.next == level.size) {
            End();
            return _levels.empty() ? Step::Done : Step::Written;
        }
        if (level.next > 0) *_json += ',';
        // Moved on before the value is written: a nested list or map pushes a level, which can
        // reallocate _levels and leave the reference dangling.
        const std::size_t at = level.next++;
        if (!level.members) {
            if (Write((*level.elements)[at])) return Step::Written;
            continue;
        }
        // The line break before the first member was already written with the opening brace.
        if (at > 0) NewLine();
        Indent();
        const auto& [key, value] = level.members->begin()[static_cast<std::ptrdiff_t>(at)];
        engine::AppendJsonText(*_json, key, engine::JsonEscaping::AllButAscii);
        *_json += _readable ? " : " : ":";
        if (Write(value)) return Step::Written;
    }
    return Step::Done;
}

// False when the value is a list or a map, which is only opened.
bool ObjectWriter::Write(const engine::Value& value) {
    return std::visit(
        [&]<class T>(const T& content) {
            if constexpr (std::same_as<T, std::shared_ptr<engine::ValueMap>>) {
                *_json += '{';
                NewLine();
                ++_openObjects;
                _levels.push_back({content, /*elements=*/nullptr, content->Size()});
                return false;
            } else if constexpr (std::same_as<T, std::shared_ptr<engine::ValueList>>) {
                *_json += '[';
                _levels.push_back({/*members=*/nullptr, content, content->size()});
                return false;
            } else {
                // The order matters: bool is arithmetic too, so it's tested first. char16_t is
                // kept out of the numbers and ends up as text.
                if constexpr (std::same_as<T, std::monostate>) *_json += "null";
                else if constexpr (std::same_as<T, bool>) *_json += content ? "true" : "false";
                else if constexpr (std::same_as<T, std::string>)
                    engine::AppendJsonText(*_json, content, engine::JsonEscaping::AllButAscii);
                else if constexpr (std::same_as<T, std::int32_t>)
                    engine::AppendJsonNumber(*_json, std::int64_t{content});
                else if constexpr (std::is_arithmetic_v<T> && !std::same_as<T, char16_t>)
                    engine::AppendJsonNumber(*_json, content);
                else if constexpr (std::same_as<T, engine::Decimal>) *_json += engine::NumberText(content);
                else engine::AppendJsonText(*_json, engine::ValueText(value), engine::JsonEscaping::AllButAscii);
                return true;
            }
        },
        value.Get());
}

void ObjectWriter::End() {
    if (_levels.back().members) {
        // Lowered before Indent, so that the brace lines up with the line that opened the map.
        --_openObjects;
        NewLine();
        Indent();
        *_json += '}';
    } else {
        *_json += ']';
    }
    _levels.pop_back();
}

}    // namespace Vantor::Core::JsonUtil
