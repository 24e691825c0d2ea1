/*
 * Writes C++ objects as JSON text by walking their JsonType descriptions. WriteJson wraps the
 * outermost value in a nameless field and passes it to Write, which picks the form by kind and
 * calls itself for the content of optionals, records, lists and maps. A Value goes through the Put
 * overload for what it holds, and its lists and maps lead back to Write. The text grows in Json,
 * while _fields serves as a stack for the records that are open.
 */
#include <charconv>
#include <cmath>

#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/base/value.h"
#include "engine/json/json.h"
#include "engine/json/json_text.h"

namespace engine {

using Kind = JsonType::Kind;

class JsonRecordWriter {
public:
    void Write(const JsonFields::Field& field) {
        const JsonType& type = *field.type;
        switch (type.kind) {
            case Kind::Flag: return Put(As<bool>(field));
            case Kind::Int: return Put(As<std::int32_t>(field));
            case Kind::Long: return Put(As<std::int64_t>(field));
            case Kind::Float: return Put(As<float>(field));
            case Kind::Double: return Put(As<double>(field));
            case Kind::Text: return Put(As<std::string>(field));
            case Kind::Date: return Put(As<DateTime>(field));
            case Kind::Milliseconds: return Put(static_cast<std::int64_t>(As<DateTime>(field).ToUnixMilliseconds()));
            // The overload of Put is chosen by the type that the Value holds at the moment.
            case Kind::Any: return std::visit([this](const auto& value) { Put(value); }, As<Value>(field).Get());
            case Kind::Enumeration: {
                const std::int64_t number = type.number(field.member);
                // Names are written for a field that brings its own texts; otherwise the number
                // is, even if the type has names. The reader takes both.
                return field.texts ? Put(field.texts->NameOf(number)) : Put(number);
            }
            case Kind::Optional: {
                // Place 0 is the content of an optional, or null when it is empty.
                void* content = type.at(field.member, 0).value;
                return content ? Write({{}, content, type.content}) : Put(std::monostate());
            }
            case Kind::Record: return WriteRecord(type, field.member);
            case Kind::List: return WriteItems(type, field.member, "[]");
            case Kind::Map: return WriteItems(type, field.member, "{}");
        }
    }

    std::string Json;

private:
    template <class T> static const T& As(const JsonFields::Field& field) {
        return *static_cast<const T*>(field.member);
    }

    void WriteRecord(const JsonType& type, void* record) {
        auto& fields = _fields._fields;    // the list is shared by all open records, and moves when it grows
        const std::size_t first = fields.size();
        type.describe(record, _fields);
        // Taken before the loop, because inner records put their fields behind this place while
        // they are written.
        const std::size_t end = fields.size();
        Json += '{';
        for (std::size_t at = first; at < end; ++at) {
            // A copy, since a reference into the list would dangle once an inner record makes it
            // grow.
            const JsonFields::Field field = fields[at];
            if (at > first) Json += ',';
            PutName(field.name);
            Write(field);
        }
        Json += '}';
        // Inner records have removed theirs by now, so the list is again as it was before this
        // call.
        fields.resize(first);
    }

    // One loop for lists and maps: the key, which list items don't have, decides whether a name is
    // written.
    void WriteItems(const JsonType& type, void* holder, const char* brackets) {
        Json += brackets[0];
        for (std::size_t place = 0;; ++place) {
            const JsonType::Item item = type.at(holder, place);
            if (!item.value) break;
            if (place > 0) Json += ',';
            if (item.key) PutName(*item.key);
            Write({{}, item.value, type.content});
        }
        Json += brackets[1];
    }

    void PutName(std::string_view name) {
        AppendJsonText(Json, name, JsonEscaping::Controls);
        Json += ':';
    }

    void Put(std::monostate) { Json += "null"; }
    void Put(bool flag) { Json += flag ? "true" : "false"; }
    // Without the conversion the call would be ambiguous between the overloads for std::int64_t,
    // float and double.
    void Put(std::int32_t number) { AppendJsonNumber(Json, std::int64_t{number}); }
    void Put(std::int64_t number) { AppendJsonNumber(Json, number); }
    void Put(const Decimal& number) { Json += NumberText(number); }
    void Put(const std::string& text) { AppendJsonText(Json, text, JsonEscaping::Controls); }
    void Put(DateTime date) { Put(date.ToText("yyyy'-'MM'-'dd'T'HH':'mm':'ss.FFFFFFFK")); }
    void Put(float number) { PutFraction(number); }
    void Put(double number) { PutFraction(number); }
    template <class T> void PutFraction(T number) {    // reads back as the same, and not as a whole number
        // to_chars would write "inf" or "nan", which JSON doesn't know.
        if (!std::isfinite(number)) return Put(std::monostate());
        char text[32];
        // Without a format or precision, to_chars gives the shortest digits that read back as the
        // same number; 32 characters are enough for a double.
        const std::string_view written(text, std::to_chars(text, text + sizeof text, number).ptr);
        Json += written;
        // 2.0 is written as "2" and gets ".0", so that a Value reads it back as a fraction.
        // "1e+21" has its exponent and stays as it is.
        if (written.find_first_of(".e") == std::string_view::npos) Json += ".0";
    }
    // Nested lists and maps take the same way as members, by a field made for the occasion.
    void Put(const std::shared_ptr<ValueList>& list) { Write({{}, list.get(), &JsonTypeOf<ValueList>()}); }
    void Put(const std::shared_ptr<ValueMap>& map) { Write({{}, map.get(), &JsonTypeOf<ValueMap>()}); }
    void Put(char16_t character) { Put(ValueText(character)); }
    void Put(TimeSpan time) { Put(ValueText(time)); }
    void Put(const OtherObject& other) { Put(other.text(other.object)); }

    JsonFields _fields;
};

std::string WriteJson(const JsonType& type, const void* value) {
    JsonRecordWriter writer;
    writer.Write({{}, const_cast<void*>(value), &type});    // describing a record doesn't change it
    // A member isn't moved by itself on return, so without std::move the whole text would be
    // copied.
    return std::move(writer.Json);
}

}    // namespace engine
