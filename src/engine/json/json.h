#pragma once
#include "engine/json/json_types.h"

namespace engine {

// Names the members of a record, a call each; reading and writing both use it. A record needs nothing else:
//   struct Seat {
//       std::int64_t Chips = 0;
//       std::optional<std::string> Name;
//       void Describe(engine::JsonFields& f) { f("chips", Chips); f("name", Name); }
//   };
// Members are flags, numbers, texts, dates, enumerations, records, engine::Value or ValueMap for anything, and vectors,
// JsonMaps, optionals and shared pointers of these.
class JsonFields {
public:
    template <class T> void operator()(std::string_view name, T& member) {
        _fields.push_back({name, &member, &JsonTypeOf<T>()});
    }

    // Null doesn't fit, as the record would make no sense. If it is missing, the member keeps its value all the same.
    template <class T> void Needed(std::string_view name, T& member) {
        (*this)(name, member);
        _fields.back().isNeeded = true;
    }

    // An enumeration, written as a number, or by its names in `texts`. It becomes `otherwise` when the JSON holds no
    // value that fits.
    template <class E> void operator()(std::string_view name, E& member, std::type_identity_t<E> otherwise) {
        (*this)(name, member);
        _fields.back().otherwise = static_cast<std::int64_t>(otherwise);
    }
    template <class E>
    void operator()(std::string_view name, E& member, const EnumNames& texts, std::optional<E> otherwise = {}) {
        (*this)(name, member);
        _fields.back().texts = &texts;
        if (otherwise) _fields.back().otherwise = static_cast<std::int64_t>(*otherwise);
    }

    void Milliseconds(std::string_view name, DateTime& member);    // since 1970, UTC
    void Line(std::string_view name, std::string& member);         // reads line breaks as blanks

private:
    friend class JsonRecordReader;
    friend class JsonRecordWriter;
    struct Field {
        std::string_view name;
        void* member = nullptr;
        const JsonType* type = nullptr;
        const EnumNames* texts = nullptr;
        std::optional<std::int64_t> otherwise = {};
        bool isNeeded = false;
    };

    std::vector<Field> _fields;
};

void ReadJson(std::string_view text, const JsonType& type, void* value);
std::string WriteJson(const JsonType& type, const void* value);

// Reads a record, or any other of these types; a text that is broken or doesn't fit is a FormatError.
// - Names fit in any letter case, unknown ones are skipped, a missing member keeps its value.
// - Null leaves numbers, flags, dates and enumerations as they are unless they are needed, and empties all else.
// - A number is accepted as a text or flag, a text as the number or flag that it spells, "" as no record or list.
// - Single quotes and line breaks in texts are fine.
template <class T> T ReadJson(std::string_view text) {
    T value{};
    ReadJson(text, JsonTypeOf<T>(), &value);
    return value;
}

// Compact, in UTF-8, with all members in their order, the empty ones as null.
template <class T> std::string WriteJson(const T& value) { return WriteJson(JsonTypeOf<T>(), &value); }

}    // namespace engine
