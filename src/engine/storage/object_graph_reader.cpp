/*
 * Turns the bytes of an object-graph file into a map of values, in two passes. The Parser's
 * constructor goes through the records once and files objects and texts by id; references stay
 * plain ids, because their targets may come later. The Converter then starts at the root id,
 * follows the references and checks what it finds against the GraphTypes. Broken bytes or a broken
 * map end in a FormatError, while an entry whose object merely doesn't fit becomes a GraphObject
 * that isn't known.
 */
#include <algorithm>
#include <bit>
#include <cstring>
#include <unordered_map>
#include <variant>

#include "engine/base/errors.h"
#include "engine/base/text.h"
#include "engine/storage/object_graph.h"
#include "engine/storage/object_graph_format.h"

namespace engine {
namespace {

using graph::Kind, graph::Primitive, graph::Record;

// Bounds the recursion of ReadItem and of Typed. Objects that refer to each other in a circle end
// here, too.
constexpr int Deepest = 64;
// Bounds each count in the file, the items of all its objects and arrays together, and the steps
// of the conversion.
constexpr std::int64_t MostItems = 1 << 20;

// "Map`2[[A, library, Version=1],[B, library, Version=1]]" becomes "Map`2[[A],[B]]".
std::string WithoutLibraries(std::string_view name) {
    std::string plain;
    for (std::size_t place = 0; place < name.size(); ++place) {
        // Jumps to the next ']', which is then copied. Without one, find gives npos and min makes
        // that the end. The comma between two arguments stays, as no space follows it.
        if (name.substr(place, 2) == ", ") place = std::min(name.find(']', place), name.size());
        if (place < name.size()) plain += name[place];
    }
    return plain;
}

// ReadItems splits a run into single ones, so that an item's index is its place.
struct Nulls {
    std::int32_t count;
};
// The id of an object or a text, which may not have been read yet.
struct Reference {
    std::int32_t id;
};
using Item = std::variant<Nulls, Reference, Value>;

struct Type {
    Kind kind = Kind::Object;
    Primitive primitive = Primitive::Null;
};
// The members stand in the file's order, and an object's items in the same one.
struct Class {
    std::string name, library;    // system classes have no library
    std::vector<std::pair<std::string, Type>> members;
};
struct Object {
    std::shared_ptr<const Class> type;    // none for an array
    std::vector<Item> items;
};

// Reads the records of a file, for the Converter.
class Parser {
public:
    // What ReadItem returns at the top level is dropped: objects and texts have been filed under
    // their ids by then.
    explicit Parser(std::string_view bytes) : _rest(bytes) {
        if (Take<Record>() != Record::Header) throw FormatError("it doesn't begin with a header");
        root = Take<std::int32_t>();
        Take<std::int32_t>();
        if (Take<std::int32_t>() != 1 || Take<std::int32_t>() != 0) throw FormatError("it has another version");
        while (!_rest.empty() && Record(_rest[0]) != Record::End) ReadItem(0);
        // Throws when the bytes ran out before an end record. Whatever follows that record is
        // ignored.
        Take<Record>();
    }

    std::int32_t root;
    std::unordered_map<std::int32_t, Object> objects;
    std::unordered_map<std::int32_t, std::string> texts;

private:
    // All reading goes through here, so this is the one check against the end. The result points
    // into the caller's bytes.
    std::string_view TakeBytes(std::size_t count) {
        if (count > _rest.size()) throw FormatError("it ends too early");
        const std::string_view bytes = _rest.substr(0, count);
        _rest.remove_prefix(count);
        return bytes;
    }
    template <class T> T Take() {
        // The bytes are copied as they stand, and the format is little-endian.
        static_assert(std::endian::native == std::endian::little);
        T value;
        std::memcpy(&value, TakeBytes(sizeof(T)).data(), sizeof(T));
        return value;
    }
    // The length comes in groups of seven bits, the lowest first; a set high bit means that
    // another byte follows. 0xAC 0x02 gives 44 + (2 << 7) = 300. Five bytes are the most.
    std::string TakeText() {
        std::uint32_t length = 0;
        for (int shift = 0; shift < 35; shift += 7) {
            const auto byte = Take<std::uint8_t>();
            length |= std::uint32_t(byte & 127) << shift;
            if (byte < 128) return RepairUtf8(TakeBytes(length));
        }
        throw FormatError("a text has no length");
    }
    std::int32_t TakeCount() {
        const auto count = Take<std::int32_t>();
        // A negative count must not get as far as a size, where it would turn into a huge one.
        if (count < 0 || count > MostItems) throw FormatError("it holds too much");
        return count;
    }

    Value TakePrimitive(Primitive type) {
        switch (type) {
            case Primitive::Bool: return Take<std::uint8_t>() != 0;
            case Primitive::Int32: return Take<std::int32_t>();
            case Primitive::Int64: return Take<std::int64_t>();
            case Primitive::Single: return Take<float>();
            case Primitive::Double: return Take<double>();
            case Primitive::DateTime: return FromStoredWord(Take<std::uint64_t>());
            case Primitive::Text: return TakeText();
            // No value of ours has these; they are read over.
            case Primitive::Byte:
            case Primitive::SByte: TakeBytes(1); break;
            case Primitive::Int16:
            case Primitive::UInt16: TakeBytes(2); break;
            case Primitive::UInt32: TakeBytes(4); break;
            case Primitive::UInt64:
            case Primitive::TimeSpan: TakeBytes(8); break;
            // The format stores a decimal as text.
            case Primitive::Decimal: TakeText(); break;
            case Primitive::Char: {
                const auto first = Take<std::uint8_t>();
                // A character is stored in UTF-8, and its first byte tells how many follow: two
                // after 0xE2.
                TakeBytes(first < 0xC0 ? 0 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3);
                break;
            }
            // The length of such a value is unknown, so nothing behind it could be read.
            default: throw FormatError("a value has no kind");
        }
        // It still fills its place, so that the items after it keep theirs.
        return ToValue({.type = "a primitive that is not read", .isKnown = false});
    }

    // Reads what follows a kind. Class names and library ids are taken off the bytes but not kept,
    // as each object's class has its own name.
    Type TakeType(Kind kind) {
        Type type{kind};
        if (kind == Kind::Primitive || kind == Kind::PrimitiveArray) type.primitive = Take<Primitive>();
        else if (kind == Kind::SystemClass || kind == Kind::Class) TakeText();
        else if (kind > Kind::PrimitiveArray) throw FormatError("a member has no kind");
        if (kind == Kind::Class) Take<std::int32_t>();
        return type;
    }

    std::shared_ptr<const Class> TakeClass(bool hasLibrary) {
        auto type = std::make_shared<Class>();
        type->name = TakeText();
        for (auto count = TakeCount(); count > 0; --count) type->members.emplace_back(TakeText(), Type());
        // The file holds all names first, then all kinds, then the details of each kind, so this
        // takes three loops.
        for (auto& [_, member] : type->members) member.kind = Take<Kind>();
        for (auto& [_, member] : type->members) member = TakeType(member.kind);
        if (hasLibrary) {
            // The library's record must have come earlier; ReadItem files it.
            const auto library = _libraries.find(Take<std::int32_t>());
            if (library == _libraries.end()) throw FormatError("a type has no library");
            type->library = library->second;
        }
        return type;
    }

    Item ReadObject(std::int32_t id, std::shared_ptr<const Class> type, int depth) {
        // Filed before the members are read, because an object among them may already name this id
        // as its class.
        _classes[id] = type;
        Object object{type, {}};
        // With a count of one, a run of several nulls is refused for a member.
        for (const auto& [_, member] : type->members) ReadItems(object.items, 1, member, depth);
        objects[id] = std::move(object);
        return Reference{id};
    }
    Item ReadArray(std::int32_t id, std::int32_t count, Type type, int depth) {
        Object array;
        ReadItems(array.items, count, type, depth);
        objects[id] = std::move(array);
        return Reference{id};
    }
    // A run of nulls fills several places at once. With 8 places, three texts bring the count down
    // to 5, and a run of 5 nulls ends the loop with 8 items.
    void ReadItems(std::vector<Item>& items, std::int32_t count, Type type, int depth) {
        // Counted before anything is read, so that a few bytes that stand for many nulls can't
        // fill the memory.
        if ((_items += count) > MostItems) throw FormatError("it holds too much");
        while (count > 0) {
            // Primitives follow each other bare; other items each begin with a record's number.
            Item item = type.kind == Kind::Primitive ? Item(TakePrimitive(type.primitive)) : ReadItem(depth + 1);
            const Nulls* nulls = std::get_if<Nulls>(&item);
            const std::int32_t places = nulls ? nulls->count : 1;
            if (places < 1 || places > count) throw FormatError("it has more values than places for them");
            count -= places;
            if (nulls) items.insert(items.end(), places, Nulls{1});
            else items.push_back(std::move(item));
        }
    }

    Item ReadItem(int depth) {
        if (depth > Deepest) throw FormatError("it is nested too deeply");
        auto record = Take<Record>();
        // Library records may stand in front of an item. The name ends at the first comma, so the
        // version plays no part when Typed compares it.
        for (; record == Record::Library; record = Take<Record>()) {
            const auto id = Take<std::int32_t>();
            const std::string name = TakeText();
            _libraries[id] = name.substr(0, name.find(','));
        }
        // These records have no id of their own and must be dealt with before one is taken below.
        switch (record) {
            case Record::Reference: return Reference{Take<std::int32_t>()};
            case Record::Null: return Nulls{1};
            case Record::FewNulls: return Nulls{Take<std::uint8_t>()};
            case Record::ManyNulls: return Nulls{Take<std::int32_t>()};
            case Record::Boxed: return TakePrimitive(Take<Primitive>());
            default: break;
        }
        const auto id = Take<std::int32_t>();
        switch (record) {
            // A text gives a reference as well, so it looks the same to the Converter whether it
            // stands here or elsewhere.
            case Record::Text: texts[id] = TakeText(); return Reference{id};
            case Record::SystemClass: return ReadObject(id, TakeClass(false), depth);
            case Record::Class: return ReadObject(id, TakeClass(true), depth);
            case Record::ClassAgain: {
                const auto known = _classes.find(Take<std::int32_t>());
                if (known == _classes.end()) throw FormatError("a value has no type");
                return ReadObject(id, known->second, depth);
            }
            case Record::ObjectArray:
            case Record::TextArray: return ReadArray(id, TakeCount(), {}, depth);
            case Record::PrimitiveArray: {
                // The count precedes the type in the file. It is taken in its own statement
                // because arguments are evaluated in no fixed order.
                const auto count = TakeCount();
                return ReadArray(id, count, {Kind::Primitive, Take<Primitive>()}, depth);
            }
            case Record::Array: return ReadSides(id, depth);
            default: throw FormatError("it holds something unknown");
        }
    }
    Item ReadSides(std::int32_t id, int depth) {    // an array of any type with any number of dimensions
        const auto shape = Take<std::uint8_t>();
        const std::int32_t sides = TakeCount();
        std::int64_t count = 1;
        // The dimensions are flattened: sides of 3 and 4 give 12 items. Both factors are at most
        // 2^20, so the product fits 64 bits before it is checked.
        for (int side = 0; side < sides; ++side)
            if ((count *= TakeCount()) > MostItems) throw FormatError("it holds too much");
        if (shape > 2) TakeBytes(4 * static_cast<std::size_t>(sides));    // the lowest index of each dimension
        return ReadArray(id, static_cast<std::int32_t>(count), TakeType(Take<Kind>()), depth);
    }

    std::string_view _rest;
    // Counts over the whole file, not for one array.
    std::int64_t _items = 0;
    std::unordered_map<std::int32_t, std::string> _libraries;
    std::unordered_map<std::int32_t, std::shared_ptr<const Class>> _classes;
};

// Makes our values of the parsed file. An object that others share is copied for each, so the total is limited.
class Converter {
public:
    // Keeps references, so the parser and the types must outlive it.
    Converter(const Parser& file, const GraphTypes& types) : _file(file), _types(types) {}

    ObjectGraph Convert() {
        const Object* map = Find(Reference{_file.root});
        if (!map || !map->type ||
            WithoutLibraries(map->type->name) !=
                "System.Collections.Generic.Dictionary`2[[System.String],[System.Object]]")
            throw FormatError("it holds no map");
        ObjectGraph graph;
        try {
            graph.changes = Number(Member(*map, "Version"));
            // An empty map has no pairs: the writer leaves that member out, and looking for it
            // would throw.
            if (Number(Member(*map, "HashSize")) == 0) return graph;
            for (const Item& item : Need(Member(*map, "KeyValuePairs")).items) {
                const Object& pair = Need(item);
                const Value key = Text(Member(pair, "key"));
                // A null key comes back from Text as an empty Value and breaks the map.
                if (!key.Text()) throw Other();
                graph.entries.Set(*key.Text(), Entry(Member(pair, "value")));
            }
        } catch (const Other&) { throw FormatError("its map is broken"); }
        return graph;
    }

private:
    struct Other {};    // thrown when an item is of another kind than expected

    // Null for nulls, plain values, texts and ids that no object has.
    const Object* Find(const Item& item) const {
        const auto* reference = std::get_if<Reference>(&item);
        const auto found = reference ? _file.objects.find(reference->id) : _file.objects.end();
        return found == _file.objects.end() ? nullptr : &found->second;
    }
    const Object& Need(const Item& item) const {
        if (const Object* object = Find(item)) return *object;
        throw Other();
    }
    // Finds the item by its place in the class. Arrays have no class and throw.
    static const Item& Member(const Object& object, std::string_view name) {
        if (object.type)
            for (std::size_t place = 0; place < object.items.size(); ++place)
                if (object.type->members[place].first == name) return object.items[place];
        throw Other();
    }
    void Spend(std::size_t bytes = 0) {
        // A step costs 1, and a text 1 more for each 64 bytes: 200 bytes cost 4. This throws a
        // FormatError, not Other, so Entry can't turn it into an unknown value.
        if ((_spent += 1 + static_cast<std::int64_t>(bytes / 64)) > MostItems) throw FormatError("it holds too much");
    }

    std::int32_t Number(const Item& item) { return *Typed(item, "int", 0).As<std::int32_t>(); }

    Value Text(const Item& item) {
        // A null stays apart from an empty text.
        if (std::holds_alternative<Nulls>(item)) return {};
        const auto* reference = std::get_if<Reference>(&item);
        const auto text = reference ? _file.texts.find(reference->id) : _file.texts.end();
        if (text == _file.texts.end()) throw Other();
        Spend(text->second.size());
        return text->second;
    }

    // The map declares its values as plain objects, so the kind comes from the item itself. An
    // Other from Typed costs this entry its content, but the rest of the map is still read.
    Value Entry(const Item& item) {
        const Object* object = Find(item);
        if (!object) {
            if (const Value* value = std::get_if<Value>(&item); value && !value->Is<OtherObject>()) return *value;
            return std::holds_alternative<Value>(item) ? Unknown("") : Text(item);
        }
        if (!object->type) return Unknown("");
        const std::string name = WithoutLibraries(object->type->name);
        try {
            // Only a list of texts is accepted here. Lists of own types are read as members, where
            // the declared kind names them.
            if (name == "System.Collections.Generic.List`1[[System.String]]") return Typed(item, "text[]", 0);
            return Typed(item, name, 0);
        } catch (const Other&) { return Unknown(name); }
    }
    static Value Unknown(std::string name) {
        return ToValue({.type = std::move(name), .isKnown = false, .members = {}});
    }

    // Converts an item that is declared as `kind`; see GraphTypes::Members.
    Value Typed(const Item& item, const std::string& kind, int depth) {
        if (depth > Deepest) throw FormatError("it is nested too deeply");
        Spend();
        if (kind == "text") return Text(item);
        if (const Value* value = std::get_if<Value>(&item)) {
            // The kind must match exactly: an int isn't widened for a member declared as "long".
            if (!graph::IsOfKind(*value, kind)) throw Other();
            return *value;
        }
        const bool isList = kind.ends_with("[]");
        const auto own = _types.types.find(kind);
        if (!isList && own == _types.types.end()) throw Other();
        // Lists and records may be null, enumerations may not. isList is tested first because own
        // may be the end for a list.
        if (std::holds_alternative<Nulls>(item) && (isList || !own->second.empty())) return {};
        const Object& object = Need(item);
        if (isList) {
            const std::string element = kind.substr(0, kind.size() - 2);
            const std::string name =
                "System.Collections.Generic.List`1[[" + (element == "text" ? "System.String" : element) + "]]";
            if (!object.type || WithoutLibraries(object.type->name) != name) throw Other();
            const std::int32_t size = Number(Member(object, "_size"));
            const std::vector<Item>& items = Need(Member(object, "_items")).items;
            // The array usually has spare room behind the list's items: with a size of 3 and 4
            // places, the last one is left out.
            if (size < 0 || static_cast<std::size_t>(size) > items.size()) throw Other();
            ValueList list;
            for (std::int32_t place = 0; place < size; ++place) list.push_back(Typed(items[place], element, depth + 1));
            return list;
        }
        if (!object.type || object.type->name != kind || object.type->library != _types.library) throw Other();
        GraphObject made{.type = kind, .members = {}};
        if (own->second.empty()) made.number = Number(Member(object, graph::EnumMember));
        // A member that the file lacks throws Other; one that only the file has is passed over.
        for (const auto& [name, memberKind] : own->second)
            made.members.Set(name, Typed(Member(object, name), memberKind, depth + 1));
        return ToValue(std::move(made));
    }

    const Parser& _file;
    const GraphTypes& _types;
    std::int64_t _spent = 0;
};

}    // namespace

std::optional<ObjectGraph> ReadObjectGraph(std::string_view bytes, const GraphTypes& types) {
    const Parser file(bytes);
    // Only a header and an end, or nulls and plain values between them. A lone text goes on and is
    // refused as no map.
    if (file.objects.empty() && file.texts.empty()) return {};
    return Converter(file, types).Convert();
}

}    // namespace engine
