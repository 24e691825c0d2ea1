/*
 * Lets a JSON writer own the string it writes to, so that a finished piece can be copied, compared
 * and put into other texts.
 */
#pragma once
#include "core_runtime/json/JsonWriter.h"

namespace Vantor::Core::JsonUtil {

// A piece of JSON with a text of its own, to be put into larger ones.
class JsonFragment : public JsonWriter {
public:
    JsonFragment() : JsonFragment(false) {}
    // Takes nothing but a real bool. With a plain bool parameter, a string literal would turn into
    // true and bypass the string_view constructor.
    template <std::same_as<bool> T> explicit JsonFragment(T prettyPrint) : JsonWriter(_text, prettyPrint) {
        _text.reserve(64);
    }
    explicit JsonFragment(std::string_view serializedJson, bool prettyPrint = false) : JsonFragment(prettyPrint) {
        WriteSerialized(serializedJson);
    }
    // The base copies the pointer to the other's text, so it must be set to this one's own.
    JsonFragment(const JsonFragment& other) : JsonWriter(other), _text(other._text) { _target = &_text; }
    JsonFragment& operator=(const JsonFragment& other) {
        JsonWriter::operator=(other);
        _text = other._text;
        _target = &_text;
        return *this;
    }

    void WriteTo(std::string& builder) const { builder += _text; }
    const std::string& ToString() const { return _text; }
    std::size_t GetHashCode() const { return std::hash<std::string>()(_text); }
    friend bool operator==(const JsonFragment& a, const JsonFragment& b) { return a._text == b._text; }

private:
    std::string _text;
};

}    // namespace Vantor::Core::JsonUtil
