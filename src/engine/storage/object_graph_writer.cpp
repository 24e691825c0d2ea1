/*
 * Writes a map of values as object-graph records into one string, front to back. Where a value is
 * only referred to, Refer writes a new id and queues a function that writes the object later;
 * Write runs the queue until it is empty, and those functions may add to it. Ids come from one
 * counter, so the order of the calls decides them. Texts and classes are remembered by the id of
 * their first use, and later uses only name that id. A value that doesn't fit throws CastError.
 */
#include <algorithm>
#include <deque>
#include <functional>
#include <iterator>

#include "engine/base/errors.h"
#include "engine/storage/object_graph.h"
#include "engine/storage/object_graph_format.h"

namespace engine {
namespace {

using graph::Kind, graph::Primitive, graph::Record;

// These endings belong to the full names of types in the file; the reader cuts them off before it
// compares. They must be defined above the names built from them, as initialization runs from top
// to bottom.
const std::string SystemLibrary = ", mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";
const std::string OwnLibrary = ", Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
const std::string TextType = "[System.String" + SystemLibrary + "]",
                  ObjectType = "[System.Object" + SystemLibrary + "]";
const std::string MapType = "System.Collections.Generic.Dictionary`2[" + TextType + "," + ObjectType + "]";
const std::string PairType = "System.Collections.Generic.KeyValuePair`2[" + TextType + "," + ObjectType + "]";
const std::string ComparerType = "System.Collections.Generic.GenericEqualityComparer`1[" + TextType + "]";

// The name is set for classes only; PutTypeName writes none when it is empty.
struct MemberType {
    Kind kind;
    Primitive primitive = Primitive::Null;
    std::string name;
};
using Members = std::vector<std::pair<std::string, MemberType>>;
const MemberType Whole{Kind::Primitive, Primitive::Int32, {}};

// The size that the map's table has grown to for so many entries.
std::int32_t TableSize(std::size_t entries) {
    constexpr std::int32_t sizes[] = {0,    3,    7,     17,    37,    89,     197,    431,    919,    1931,
                                      4049, 8419, 17519, 36353, 75431, 156437, 324449, 672827, 1395263};
    // Takes the first size that isn't smaller: 3 entries give 3, 4 give 7, and none give 0.
    const auto size = std::lower_bound(std::begin(sizes), std::end(sizes), entries,
                                       [](std::int32_t a, std::size_t b) { return std::size_t(a) < b; });
    if (size == std::end(sizes)) throw CastError("there are too many entries");
    return *size;
}

// Objects stand in the order in which they were first referred to; texts, pairs and enumerations inside of what holds
// them.
class Writer {
public:
    explicit Writer(const GraphTypes& types) : _types(types) {}

    std::string Write(const ObjectGraph& graph) {
        Put(Record::Header);
        // The first number is the root's id. The map must therefore be the first to take an id,
        // which makes it 1.
        for (const std::int32_t number : {1, -1, 1, 0}) Put(number);
        const std::int32_t table = TableSize(graph.entries.Size());
        Members members{{"Version", Whole}, {"Comparer", {Kind::SystemClass, {}, ComparerType}}, {"HashSize", Whole}};
        // An empty map goes without this member, and the reader stops at a HashSize of 0 before it
        // looks for it.
        if (table > 0) members.push_back({"KeyValuePairs", {Kind::SystemClass, {}, PairType + "[]"}});
        BeginObject(++_lastId, MapType, members);
        // From here the values follow in the order of the members above.
        Put(graph.changes);
        Refer([this](std::int32_t id) { BeginObject(id, ComparerType, {}); });
        Put(table);
        if (table > 0) Refer([this, &graph](std::int32_t id) { PutPairs(id, graph.entries); });
        // The function is removed only after it has run. It may append to the queue meanwhile,
        // which leaves the front of a deque where it is.
        for (; !_later.empty(); _later.pop_front()) _later.front()();
        Put(Record::End);
        return std::move(_out);
    }

private:
    template <class T>
        requires(std::is_arithmetic_v<T> || std::is_enum_v<T>)
    void Put(T value) {
        // The argument's type decides how many bytes are written, so sizes are cast to
        // std::int32_t before they come here.
        _out.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    // The length goes out in groups of seven bits, the lowest first, with the high bit set on all
    // but the last: 300 becomes 0xAC 0x02.
    void PutName(std::string_view text) {
        std::size_t length = text.size();
        for (; length > 127; length >>= 7) Put(static_cast<std::uint8_t>(length | 128));
        Put(static_cast<std::uint8_t>(length));
        _out += text;
    }
    void PutTypeName(const MemberType& type) {
        if (type.kind == Kind::Primitive) Put(type.primitive);
        if (!type.name.empty()) PutName(type.name);
        // The library's record must be written by then; PutPairs sees to that.
        if (type.kind == Kind::Class) Put(_library);
    }
    // Picks the shortest record: one null takes 1 byte, 2 to 255 take 2 bytes, and more take 5.
    // For a count of 0 nothing is written.
    void PutNulls(std::size_t count) {
        if (count == 1) Put(Record::Null);
        else if (count > 255) Put(Record::ManyNulls), Put(static_cast<std::int32_t>(count));
        else if (count > 1) Put(Record::FewNulls), Put(static_cast<std::uint8_t>(count));
    }

    void Refer(std::function<void(std::int32_t id)> write) {
        Put(Record::Reference);
        Put(++_lastId);
        // The id is copied into the function, as the counter will have moved on when it runs.
        _later.push_back([write = std::move(write), id = _lastId] { write(id); });
    }

    // Begins an object; the values of its members follow.
    void BeginObject(std::int32_t id, const std::string& type, const Members& members, bool isOwn = false) {
        const auto [known, isNew] = _classes.emplace(type, id);
        // The second object of a class names the first one's id instead of listing the members
        // again. So one class name must come with the same members each time.
        if (!isNew) return Put(Record::ClassAgain), Put(id), Put(known->second);
        Put(isOwn ? Record::Class : Record::SystemClass);
        Put(id);
        PutName(type);
        Put(static_cast<std::int32_t>(members.size()));
        // Names, kinds and details stand in three separate rows, as the reader's TakeClass expects
        // them.
        for (const auto& [name, _] : members) PutName(name);
        for (const auto& [_, member] : members) Put(member.kind);
        for (const auto& [_, member] : members) PutTypeName(member);
        if (isOwn) Put(_library);
    }

    void PutText(const std::string& text) {
        // A repeated text uses up an id, too.
        const auto [known, isNew] = _texts.emplace(text, ++_lastId);
        if (!isNew) return Put(Record::Reference), Put(known->second);
        Put(Record::Text);
        Put(_lastId);
        PutName(text);
    }

    void PutPairs(std::int32_t id, const ValueMap& entries) {
        BeginArray(id, entries.Size(), {Kind::SystemClass, {}, PairType});
        for (const auto& [key, value] : entries) {
            // Objects that stand inside of others get negative ids: after 4 comes -5. The counter
            // still goes up, so no number is used twice.
            const std::int32_t pair = -++_lastId;
            // The library is announced once, in front of the first pair that needs it. Between two
            // pairs a record may stand; after BeginObject the pair's own values have to follow.
            if (FindGraphObject(value) && _library == 0) {
                Put(Record::Library);
                Put(_library = ++_lastId);
                PutName(_types.library + OwnLibrary);
            }
            BeginObject(pair, PairType, {{"key", {Kind::Text, {}, {}}}, {"value", {Kind::Object, {}, {}}}});
            PutText(key);
            PutEntry(value);
        }
    }
    void BeginArray(std::int32_t id, std::size_t count, const MemberType& type) {
        Put(Record::Array);
        Put(id);
        Put(std::uint8_t{0});    // one dimension
        Put(std::int32_t{1});
        Put(static_cast<std::int32_t>(count));
        Put(type.kind);
        PutTypeName(type);
    }

    // The map declares its values as plain objects, so a primitive is boxed with its kind in
    // front. As a member it goes without, because the class has named the kind.
    void PutEntry(const Value& value) {
        if (value.IsNone()) return Put(Record::Null);
        if (value.Text() || value.List()) return PutValue(value, value.Text() ? "text" : "text[]");
        if (const GraphObject* object = FindGraphObject(value)) {
            if (!object->isKnown) throw CastError("a value of an unknown type can't be written");
            return Refer([this, object](std::int32_t id) { PutObject(id, *object); });
        }
        for (const char* kind : {"bool", "int", "long", "float", "double", "date"})
            if (graph::IsOfKind(value, kind))
                return Put(Record::Boxed), Put(TypeOf(kind).primitive), PutValue(value, kind);
        throw CastError("a value has a kind that the file can't hold");
    }

    // Writes a member or an element that is declared as `kind`; see GraphTypes::Members.
    void PutValue(const Value& value, const std::string& kind) {
        const MemberType type = TypeOf(kind);
        if (type.kind == Kind::Primitive) {
            if (!graph::IsOfKind(value, kind)) throw CastError("a member is no " + kind);
            // After the check above, the alternative at hand has the declared width. The others
            // write nothing; the visitor merely has to accept them.
            std::visit(
                [this](const auto& plain) {
                    using Plain = std::decay_t<decltype(plain)>;
                    if constexpr (std::is_same_v<Plain, DateTime>) Put(ToStoredWord(plain));
                    else if constexpr (std::is_arithmetic_v<Plain>) Put(plain);
                },
                value.Get());
        } else if (const GraphObject* object = FindGraphObject(value); object && object->type == kind) {
            // An enumeration stands in place, a record is written later.
            if (MembersOf(kind).empty()) PutObject(-++_lastId, *object);
            else Refer([this, object](std::int32_t id) { PutObject(id, *object); });
        } else if (value.IsNone()) {
            // A record's missing member gets here too, as an empty Value. A primitive one doesn't:
            // it has thrown above.
            Put(Record::Null);
        } else if (kind == "text" && value.Text()) {
            PutText(*value.Text());
        } else if (kind.ends_with("[]") && value.List()) {
            Refer([this, list = value.List(), kind, name = type.name](std::int32_t id) {
                PutList(id, *list, kind, name);
            });
        } else {
            throw CastError("a member is no " + kind);
        }
    }

    void PutObject(std::int32_t id, const GraphObject& object) {
        const GraphTypes::Members& own = MembersOf(object.type);
        // A type without members is an enumeration, stored as an object with its number as the
        // only member.
        if (own.empty())
            return BeginObject(id, object.type, {{graph::EnumMember, Whole}}, /*isOwn=*/true), Put(object.number);
        Members members;
        for (const auto& [name, kind] : own) members.emplace_back(name, TypeOf(kind));
        BeginObject(id, object.type, members, /*isOwn=*/true);
        // Goes by the declared members, not the object's own, so that the values match the order
        // in the class record. Members that aren't declared are left out.
        for (const auto& [name, kind] : own) {
            const Value* value = object.members.Find(name);
            PutValue(value ? *value : Value(), kind);
        }
    }

    // A list keeps room for more: 4, 8, 16 items and so on.
    void PutList(std::int32_t id, const ValueList& list, const std::string& kind, const std::string& name) {
        const std::string element = kind.substr(0, kind.size() - 2);
        // Arrays of texts have a kind of their own. Those of own types are declared under the name
        // with "[]" and the library.
        const MemberType items =
            element == "text" ? MemberType{Kind::TextArray, {}, {}} : MemberType{Kind::Class, {}, kind};
        // 5 items get room for 8, and an empty list gets none.
        std::size_t room = list.empty() ? 0 : 4;
        while (room < list.size()) room *= 2;
        BeginObject(id, name, {{"_items", items}, {"_size", Whole}, {"_version", Whole}});
        // The array is written after the list's own record, from the queue. The element and the
        // room are copied, since these locals are gone by then.
        Refer([this, &list, element, room](std::int32_t array) {
            if (element == "text") Put(Record::TextArray), Put(array), Put(static_cast<std::int32_t>(room));
            else BeginArray(array, room, TypeOf(element));
            std::size_t nulls = 0;
            // Nulls are gathered until an item follows. A text, two nulls and a text give one
            // text, a run of 2 and the other text.
            for (const Value& item : list)
                if (item.IsNone()) ++nulls;
                else PutNulls(std::exchange(nulls, 0)), PutValue(item, element);
            // Nulls at the end join the spare room in one run: 5 items of which the last is null,
            // with room for 8, end in 1 + 8 - 5 = 4 nulls.
            PutNulls(nulls + room - list.size());
        });
        Put(static_cast<std::int32_t>(list.size()));
        // The last member, _version, gets the number of items as well.
        Put(static_cast<std::int32_t>(list.size()));
    }

    const GraphTypes::Members& MembersOf(const std::string& type) const {
        const auto own = _types.types.find(type);
        if (own == _types.types.end()) throw CastError(type + " is no type that the file can hold");
        return own->second;
    }
    // A name that is neither a primitive, a text nor a list counts as an own type. Whether it
    // exists is checked only in MembersOf.
    MemberType TypeOf(const std::string& kind) const {
        static const std::map<std::string, Primitive> primitives{
            {"bool", Primitive::Bool},    {"int", Primitive::Int32},     {"long", Primitive::Int64},
            {"float", Primitive::Single}, {"double", Primitive::Double}, {"date", Primitive::DateTime}};
        if (const auto plain = primitives.find(kind); plain != primitives.end())
            return {Kind::Primitive, plain->second, {}};
        if (kind == "text") return {Kind::Text, {}, {}};
        if (!kind.ends_with("[]")) return {Kind::Class, {}, kind};
        // "Wheel[]" becomes a list whose argument is "Wheel" with its library in brackets; the
        // reader reduces that to "[Wheel]" again.
        const std::string element =
            kind == "text[]" ? TextType
                             : "[" + kind.substr(0, kind.size() - 2) + ", " + _types.library + OwnLibrary + "]";
        return {Kind::SystemClass, {}, "System.Collections.Generic.List`1[" + element + "]"};
    }

    const GraphTypes& _types;
    std::string _out;
    // _library stays 0 until its record is written.
    std::int32_t _lastId = 0, _library = 0;
    std::map<std::string, std::int32_t> _texts, _classes;    // the id under which each was written first
    std::deque<std::function<void()>> _later;
};

}    // namespace

// Each file gets a new Writer, because ids and remembered texts hold for one file only.
std::string WriteObjectGraph(const ObjectGraph& graph, const GraphTypes& types) { return Writer(types).Write(graph); }

}    // namespace engine
