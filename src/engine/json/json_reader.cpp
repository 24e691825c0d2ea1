/*
 * Reads JSON text straight into the C++ objects that a JsonType describes. Read hands the text to
 * the library's event parser, which calls a JsonRecordReader: for a value, Next settles the target
 * in _coming, then a Put method converts and stores it, or Enter opens a level for a record, list
 * or map. A value that doesn't fit goes through Refuse to LeaveOut, which throws FormatError or,
 * in lenient reading, empties an optional around it. Text that isn't standard JSON is read a
 * second time, as Standard rewrites it, into the reset value.
 */
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/base/value.h"
#include "engine/json/json.h"
#include "engine/json/json_text.h"
#include "engine/json/lenient_json.h"

namespace engine {

using Kind = JsonType::Kind;

// Limits the length of names and messages that other people wrote: views lay out all that they get.
static std::string LineOf(std::string_view text) {
    constexpr std::size_t longest = 1000;
    std::string line = ReplaceBreaks(text, ' ');
    return line.size() > longest ? CutSigns(line, longest) : line;
}

// Takes the library's events and fills the value in place; no tree is built.
class JsonRecordReader {
public:
    // The outermost value is treated as a nameless member, as no key or list leads to it.
    JsonRecordReader(const JsonType& type, void* value, bool isLenient)
        : _coming({{}, value, &type}), _isLenient(isLenient) {
        _levels.reserve(8);
    }

    std::size_t BrokenAt = 0;

    // Doesn't unwrap: null for an optional empties the optional itself, where unwrapping would
    // first give it content.
    bool null() {
        if (!Next()) return true;
        if (_coming.isNeeded) Refuse("null");
        else if (_coming.type->kind >= Kind::Text) _coming.type->reset(_coming.member);
        return true;
    }
    bool boolean(bool flag) {
        // True tells the library to go on, so a value without a member is passed over.
        if (!NextPlain()) return true;
        if (_coming.type->kind == Kind::Flag) As<bool>() = flag;
        else if (_coming.type->kind == Kind::Any) As<Value>() = flag;
        else Refuse("a flag");
        return true;
    }
    bool number_integer(std::int64_t number) { return !NextPlain() || PutWhole(number); }
    bool number_unsigned(std::uint64_t number) {
        if (!NextPlain()) return true;
        // From 2^63 on a number doesn't fit std::int64_t. A text member still gets its exact
        // digits and a double the nearest value; a whole-number member refuses it.
        return std::in_range<std::int64_t>(number) ? PutWhole(static_cast<std::int64_t>(number))
                                                   : PutFraction(static_cast<double>(number), std::to_string(number));
    }
    bool number_float(double number, const std::string& text) { return !NextPlain() || PutFraction(number, text); }
    bool string(std::string& text) {
        if (!Next()) return true;
        // Looks through optionals without filling them: an empty text for an optional record then
        // empties the optional instead of giving it a default record.
        const JsonType* type = _coming.type;
        while (type->kind == Kind::Optional) type = type->content;
        if (text.empty() && type->kind >= Kind::Record) {
            _coming.type->reset(_coming.member);
            return true;
        }
        Unwrap();
        PutText(text);
        return true;
    }
    bool binary(nlohmann::json::binary_t&) { return false; }

    bool start_object(std::size_t) {
        if (!NextPlain()) return Skip();
        // A record isn't reset, so members that the text doesn't name keep their values. A map
        // starts empty, so a repeated member replaces the earlier entries instead of adding to
        // them.
        switch (_coming.type->kind) {
            case Kind::Record: return Enter(*_coming.type, _coming.member);
            case Kind::Map: _coming.type->reset(_coming.member); return Enter(*_coming.type, _coming.member);
            case Kind::Any: return Enter(JsonTypeOf<ValueMap>(), (As<Value>() = ValueMap()).Map().get());
            // If Refuse returns, the events of the record's content still follow, and Skip passes
            // over them up to its end.
            default: Refuse("a record"); return Skip();
        }
    }
    bool start_array(std::size_t) {
        if (!NextPlain()) return Skip();
        switch (_coming.type->kind) {
            case Kind::List: _coming.type->reset(_coming.member); return Enter(*_coming.type, _coming.member);
            case Kind::Map:    // an empty list does for an empty map
                _coming.type->reset(_coming.member);
                // The null holder marks a list that must stay empty: Next refuses its first entry
                // before it would call `add`, which NoContent doesn't have.
                return Enter(NoContent, /*holder=*/nullptr);
            case Kind::Any: return Enter(JsonTypeOf<ValueList>(), (As<Value>() = ValueList()).List().get());
            default: Refuse("a list"); return Skip();
        }
    }
    bool key(std::string& name) {
        if (_skipped > 0) return true;
        Level& level = _levels.back();
        ++level.entries;
        // A map's entry exists as soon as its key is read, so null leaves a default one. It
        // carries the name of the map for messages.
        if (level.type->kind == Kind::Map)
            _coming = {level.name, level.type->add(level.holder, name), level.type->content};
        else _coming = Find(level, name);
        return true;
    }
    bool end_object() { return Leave(); }
    bool end_array() { return Leave(); }

    bool parse_error(std::size_t position, const std::string&, const nlohmann::json::exception&) {
        BrokenAt = position;
        return false;
    }

private:
    struct Optional {
        void* member = nullptr;    // none when there is no optional
        const JsonType* type = nullptr;
    };
    // A record, list or map that is open.
    struct Level {
        const JsonType* type;
        void* holder;
        std::string_view name;
        // Where this record's fields start in _fields, and where Find looks first.
        std::size_t firstField, likelyField;
        Optional optional;          // that holds this record, list or map
        std::size_t entries = 0;    // of a list or map, up to now
    };
    static constexpr JsonType NoContent = {.kind = Kind::List, .reset = nullptr};

    // Points _coming to the member for the value that starts now; false when there is none.
    bool Next() {
        if (_skipped > 0) return false;
        _optional = {};
        // No key event announces an entry of a list, so it is added here; otherwise key or the
        // constructor has set _coming.
        if (!_levels.empty() && _levels.back().type->kind == Kind::List) {
            Level& level = _levels.back();
            if (!level.holder) {
                LeaveOut(Format("\"{0}\" is a list, not a map", level.name));
                return false;
            }
            ++level.entries;
            _coming = {level.name, level.type->add(level.holder, {}), level.type->content};
        }
        return _coming.type != nullptr;
    }
    // For values that fill optionals; null and string look at the optional first and so call Next
    // themselves.
    bool NextPlain() {
        if (!Next()) return false;
        Unwrap();
        return true;
    }
    void Unwrap() {
        while (_coming.type->kind == Kind::Optional) {
            // The optional of the outermost value isn't noted, so even lenient reading throws when
            // there is no other to empty.
            if (!_levels.empty()) _optional = {_coming.member, _coming.type};
            _coming.member = _coming.type->add(_coming.member, {});
            _coming.type = _coming.type->content;
        }
    }

    // Counts the opened record or list, so that Leave can tell its end from that of a level.
    bool Skip() {
        ++_skipped;
        return true;
    }
    bool Enter(const JsonType& type, void* holder) {
        // Up to 256 levels may be open; the next one throws, in lenient reading too.
        if (_levels.size() == DeepestJson) throw FormatError("The JSON text is nested too deeply");
        const std::size_t first = _fields._fields.size();
        _levels.push_back({&type, holder, _coming.name, first, first, _optional});
        // Puts the addresses of the members at the end of _fields, so the record must not move
        // until Leave takes them off.
        if (type.kind == Kind::Record) type.describe(holder, _fields);
        return true;
    }
    bool Leave() {
        // What is skipped lies inside the open levels, so its ends come first.
        if (_skipped > 0) {
            --_skipped;
        } else {
            // A list may move its entries when it grows for the next one, so no address inside
            // this one may be left.
            _fields._fields.resize(_levels.back().firstField);
            _levels.pop_back();
        }
        return true;
    }

    // Members mostly come in their order.
    JsonFields::Field Find(Level& level, std::string_view name) {
        const auto& fields = _fields._fields;
        // Returns a copy, since _fields can move when Enter adds the fields of an inner record.
        const auto take = [&](std::size_t at) {
            level.likelyField = at + 1;
            return fields[at];
        };
        // With fields id, name, price and keys id, price, name: id sets the likely place to 1,
        // price is found at 2 and sets it to 3, and name is left to the second loop.
        for (std::size_t at = level.likelyField; at < fields.size(); ++at)
            if (fields[at].name == name) return take(at);
        for (std::size_t at = level.firstField; at < level.likelyField; ++at)
            if (fields[at].name == name) return take(at);
        // Comes last, so that fields that differ in nothing but case are still told apart by their
        // exact names.
        for (std::size_t at = level.firstField; at < fields.size(); ++at)
            if (EqualsIgnoringCase(fields[at].name, name)) return take(at);
        // Without a type, Next reports that there is no member, and the value is skipped.
        return {};
    }

    // Unchecked: the caller must have matched T to the kind.
    template <class T> T& As() const { return *static_cast<T*>(_coming.member); }

    bool PutWhole(std::int64_t number) {
        switch (_coming.type->kind) {
            case Kind::Flag: As<bool>() = number != 0; break;
            case Kind::Int:
                if (!std::in_range<std::int32_t>(number)) Refuse("too large a number");
                else As<std::int32_t>() = static_cast<std::int32_t>(number);
                break;
            case Kind::Long: As<std::int64_t>() = number; break;
            case Kind::Float: As<float>() = static_cast<float>(number); break;
            case Kind::Double: As<double>() = static_cast<double>(number); break;
            case Kind::Milliseconds: As<DateTime>() = DateTime::FromUnixMilliseconds(number); break;
            case Kind::Text: As<std::string>() = std::to_string(number); break;
            case Kind::Any: As<Value>() = number; break;
            case Kind::Enumeration:
                // The write cuts a number that the underlying type can't hold: 300 becomes 44 in 8
                // unsigned bits, and reading it back shows the difference. A number without an
                // enumerator passes.
                _coming.type->setNumber(_coming.member, number);
                if (_coming.type->number(_coming.member) != number) Refuse("too large a number");
                break;
            default: Refuse("a number");
        }
        return true;
    }

    bool PutFraction(double number, std::string_view text) {
        switch (_coming.type->kind) {
            case Kind::Flag: As<bool>() = number != 0; break;
            case Kind::Float: As<float>() = static_cast<float>(number); break;
            case Kind::Double: As<double>() = number; break;
            case Kind::Text: As<std::string>() = text; break;
            case Kind::Any: As<Value>() = number; break;
            default:
                // Takes 3.0 as 3 and refuses 2.5. From 2^53 on a double can't tell neighbouring
                // whole numbers apart, so it may already be rounded.
                if (number == std::trunc(number) && std::abs(number) < 0x1p53)
                    return PutWhole(static_cast<std::int64_t>(number));
                Refuse("a fraction or too large a number");
        }
        return true;
    }

    void PutText(std::string& text) {
        std::int64_t whole;
        double number;
        switch (_coming.type->kind) {
            case Kind::Text:
                // Line and Text share their kind, so the address of the type tells them apart.
                As<std::string>() = _coming.type == &json_types::Line ? LineOf(text) : std::move(text);
                return;
            case Kind::Any: As<Value>() = std::move(text); return;
            case Kind::Flag:
                for (const bool flag : {false, true}) {
                    if (!EqualsIgnoringCase(Trim(text), flag ? "true" : "false")) continue;
                    As<bool>() = flag;
                    return;
                }
                break;
            case Kind::Int:
            case Kind::Long:
            case Kind::Milliseconds:
                if (!TryParseNumber(text, NumberStyle::Whole, whole)) break;
                // A quoted number gets the same range checks as a bare one.
                PutWhole(whole);
                return;
            case Kind::Float:
            case Kind::Double:
                if (!TryParseNumber(text, NumberStyle::Float, number)) break;
                PutFraction(number, text);
                return;
            case Kind::Date:
                if (const auto date = DateTime::Parse(text)) {
                    As<DateTime>() = *date;
                    return;
                }
                break;
            case Kind::Enumeration: {
                // The member's own texts go before the names of its type.
                const EnumNames* names = _coming.texts;
                if (!names && _coming.type->names) names = &_coming.type->names();
                if (const auto named = names ? names->ValueOf(text) : std::nullopt) {
                    PutWhole(*named);
                    return;
                }
                break;
            }
            default: break;
        }
        Refuse("a text");
    }

    // Doesn't quote the value: it may be a secret.
    void Refuse(std::string_view what) {
        // A member with a fallback number gets that instead of an error, in strict reading too.
        if (_coming.otherwise) {
            _coming.type->setNumber(_coming.member, *_coming.otherwise);
            return;
        }
        // A new kind needs its entry here at the same place.
        constexpr const char* due[] = {// in the order of Kind
                                       "a flag",
                                       "a whole number of 32 bits",
                                       "a whole number of 64 bits",
                                       "a number",
                                       "a number",
                                       "a date",
                                       "a time in milliseconds",
                                       "one of its names",
                                       "a text",
                                       "",
                                       "",
                                       "a record",
                                       "a list",
                                       "a map"};
        const char* expected = due[static_cast<std::size_t>(_coming.type->kind)];
        LeaveOut(_coming.name.empty() ? Format("The JSON text is {0}, not {1}", what, expected)
                                      : Format("\"{0}\" is {1}, not {2}", _coming.name, what, expected));
    }

    // Empties the innermost optional around the value that doesn't fit, and skips what is left of it.
    void LeaveOut(const std::string& reason) {
        // Say a record in an optional is entry 12 of the list "products" in the root record, and
        // one of its plain members doesn't fit. Three levels are open and the value has no
        // optional of its own, so depth goes from 3 to 2, where the entry's optional is noted.
        std::size_t depth = _levels.size();
        Optional optional = _optional;
        while (!optional.member && depth > 0) optional = _levels[--depth].optional;
        if (!_isLenient || !optional.member) throw FormatError(reason);
        // Must come before the levels are cut, as PathTo takes names and counts from them.
        console.Error(Format("{0} is left out: {1}", PathTo(depth), reason));
        if (depth < _levels.size()) {
            // The ends of the dropped levels are still to come, and Leave counts them off here.
            _skipped += _levels.size() - depth;
            _fields._fields.resize(_levels[depth].firstField);
            _levels.resize(depth);
        }
        // Destroys what _coming.member may point to: once Refuse has returned, callers must not
        // write there.
        optional.type->reset(optional.member);
    }

    // As "DEFAULT/products/12": entries are counted from 1.
    std::string PathTo(std::size_t depth) const {
        std::string path;
        // For the entry above, depth 2 gives "products" from the name of level 1, then "12" from
        // that list's count.
        for (std::size_t at = 1; at <= depth; ++at) {
            const Level& holder = _levels[at - 1];
            const std::string_view name = at < _levels.size() ? _levels[at].name : _coming.name;
            if (at > 1) path += '/';
            path += holder.type->kind == Kind::Record ? std::string(name) : std::to_string(holder.entries);
        }
        return path;
    }

    // A stack: the fields of an inner record lie behind those of the records around it.
    JsonFields _fields;    // of all open records
    JsonFields::Field _coming;
    Optional _optional;    // the innermost one that holds _coming itself
    const bool _isLenient;
    std::vector<Level> _levels;
    std::size_t _skipped = 0;    // open lists and records that nobody asked for
};

// The same text as the standard has it: double quotes, line breaks in texts escaped, no halves of characters.
static std::string Standard(std::string_view text) {
    std::string json;
    for (std::size_t at = 0; at < text.size();) {
        const char quote = text[at++];
        if (quote != '"' && quote != '\'') {
            json += quote;
            continue;
        }
        std::string content;
        for (; at < text.size() && text[at] != quote;) {
            char32_t character = static_cast<unsigned char>(text[at]);
            if (character != '\\') character = NextCharacter(text, at);
            else if (++at == text.size()) return {};
            else if (text[at] == '\'') character = static_cast<unsigned char>(text[at++]);
            else character = ReadJsonEscape(text, at);
            // An empty text is no JSON either, so the second reading fails and Read reports the
            // error.
            if (character >= UnknownJsonEscape) return {};
            AppendUtf8(content, character);
        }
        // Steps over the closing quote, or gives up if the text ended without one.
        if (at++ == text.size()) return {};
        AppendJsonText(json, content, JsonEscaping::Controls);
    }
    return json;
}

static void Read(std::string_view text, const JsonType& type, void* value, bool isLenient) {
    // Returns nothing on success, otherwise the byte of the break. A FormatError passes through,
    // so a value that doesn't fit causes no second reading.
    const auto read = [&](std::string_view from) {
        JsonRecordReader reader(type, value, isLenient);
        const bool whole = nlohmann::json::sax_parse(from.data(), from.data() + from.size(), &reader);
        return whole ? std::nullopt : std::optional(reader.BrokenAt);
    };
    const auto brokenAt = read(text);
    if (!brokenAt) return;
    // The first reading may have filled part of the value. What the caller had preset is lost here
    // as well.
    type.reset(value);
    // Reports the byte of the first reading, since a position in the rewritten text would mean
    // nothing to the caller.
    if (read(Standard(text))) throw FormatError(Format("The JSON text is broken at byte {0}", *brokenAt));
}

void ReadJson(std::string_view text, const JsonType& type, void* value) {
    Read(text, type, value, /*isLenient=*/false);
}
// Broken JSON still throws; leniency covers values that don't fit.
void ReadLenientJson(std::string_view text, const JsonType& type, void* value) {
    Read(text, type, value, /*isLenient=*/true);
}

}    // namespace engine
