#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core_runtime/json/JsonString.h"
#include "core_runtime/json/JsonToken.h"
#include "core_runtime/json/ParseException.h"
#include "engine/base/value.h"

namespace Vantor::Core::JsonUtil {

// Reads JSON piece by piece: the caller asks for what should come next. Anything else throws ParseException, as does a
// text nested too deeply. Commas between members may be missing. Optionals and pointers are null for JSON's null. To
// look ahead, copy the reader. Copies share the text, which the JsonStrings they return point into.
class JsonReader {
public:
    explicit JsonReader(std::string text, std::size_t offset = 0);    // in 16-bit units

    bool ReadObjectStart();                 // false for null
    std::optional<JsonString> ReadKey();    // none at the object's end
    bool ReadArrayStart();                  // false for null
    bool ReadArrayInitial();                // whether there is a first element
    bool ReadArrayNext();                   // whether there is another one

    std::optional<JsonString> ReadString();
    void ReadNull();
    std::optional<std::int32_t> ReadInt();
    std::optional<std::int64_t> ReadLong();
    std::optional<float> ReadFloat();
    std::optional<double> ReadDouble();
    std::optional<bool> ReadBool();

    engine::Value ReadObject();    // any value; every number is a double
    std::shared_ptr<engine::ValueMap> ReadDictionary();
    std::shared_ptr<engine::ValueList> ReadList();
    void IgnoreObject();    // skips one whole value

    JsonToken Next();
    JsonToken Peek() const;
    void Expect(JsonToken actual, JsonToken expected) const;
    [[noreturn]] void ThrowError(const std::string& message) const;
    bool ReadChar(char32_t& character);    // false and 0 at the end
    static JsonToken CharToToken(char32_t character);

    // These parse the value whose first token Next has just read.
    JsonString ParseJsonString();
    void ParseNull() { ParseWord("null", "null"); }
    bool ParseBool();
    std::int32_t ParseInt();
    std::int64_t ParseLong();
    double ParseNumber();

private:
    struct Found {
        JsonToken token;
        std::size_t start, end;
    };
    Found FindToken(const char* failure) const;
    bool StartsNull(JsonToken expected);
    std::shared_ptr<engine::ValueMap> ReadMembers();
    std::shared_ptr<engine::ValueList> ReadElements();

    void ParseWord(std::string_view word, std::string_view expected);
    template <class T> T ParseWhole(const char* blame, const char* article, const char* type);
    std::size_t FirstDigit(const char* blame, const char* within);

    [[noreturn]] void FailAt(std::size_t position, const std::string& message);
    char At(std::size_t at) const { return at < _text.size() ? _text[at] : '\0'; }
    bool IsDigit(std::size_t at) const { return At(at) >= '0' && At(at) <= '9'; }
    bool EndsAt(std::size_t at, JsonToken tokens) const;    // at one of these, or at the text's end
    std::string CharacterAt(std::size_t at) const;

    std::shared_ptr<const std::string> _owner;
    std::string_view _text;
    std::size_t _position = 0, _tokenPosition = 0;    // in bytes
    int _depth = 0;
};

// Lists and dictionaries with values of one type, each read by parser(reader).
namespace JsonReaderUtils {

template <class Parser> auto ParseDictionary(JsonReader& reader, Parser parser) {
    std::optional<std::map<std::string, decltype(parser(reader))>> dictionary;
    if (!reader.ReadObjectStart()) return dictionary;
    dictionary.emplace();
    while (const auto key = reader.ReadKey()) dictionary->insert_or_assign(key->ToString(), parser(reader));
    return dictionary;
}

template <class Parser> auto ParseList(JsonReader& reader, Parser parser) {
    std::optional<std::vector<decltype(parser(reader))>> list;
    if (!reader.ReadArrayStart()) return list;
    list.emplace();
    for (bool more = reader.ReadArrayInitial(); more; more = reader.ReadArrayNext()) list->push_back(parser(reader));
    return list;
}

}    // namespace JsonReaderUtils

}    // namespace Vantor::Core::JsonUtil
