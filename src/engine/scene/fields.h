#pragma once
#include <functional>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/base/math.h"
#include "engine/base/value.h"
#include "engine/scene/listeners.h"
#include "engine/scene/node.h"

namespace engine {

// Whether a view file has to set a field. An optional one keeps the value that the component gave it.
enum class Need { Required, Optional };

// Why a text is no value of its kind, as "fast is no number".
struct FieldError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// How values stand in a view file. A type of another folder gets its own FromField beside it. All throw FieldError.
void FromField(std::string_view text, bool& value);    // "true" or "false"
void FromField(std::string_view text, std::int32_t& value);
void FromField(std::string_view text, std::int64_t& value);
void FromField(std::string_view text, float& value);    // a number, or a size by its name in the theme
void FromField(std::string_view text, double& value);
void FromField(std::string_view text, std::string& value);
void FromField(std::string_view text, Vec2& value);     // "3 4"
void FromField(std::string_view text, Vec3& value);     // "3 4 5", or "3 4", which leaves z as it is
void FromField(std::string_view text, Rect& value);     // "x y width height"
void FromField(std::string_view text, Color& value);    // a name in the theme, or "#RRGGBB" or "#RRGGBBAA"
std::int64_t ChoiceOfField(std::string_view text, const EnumNames& choices);    // a member, by its name or its number
template <NamedEnum E> void FromField(std::string_view text, E& value) {
    value = static_cast<E>(ChoiceOfField(text, NamesOf(E{})));
}
template <class T> void FromField(std::string_view text, std::optional<T>& value) { FromField(text, value.emplace()); }
std::vector<std::string> SplitFieldList(std::string_view text);    // at commas, without blanks around
template <class T> void FromField(std::string_view text, std::vector<T>& values) {
    values.clear();
    for (const std::string& part : SplitFieldList(text)) FromField(part, values.emplace_back());
}

// What a component lets a view file set. Loading, copying and checking a view all use this one list.
class Fields {
public:
    virtual ~Fields() = default;

    // Anything with a FromField.
    template <class T> void Value(const char* name, T& field, Need need = Need::Required) {
        Plain(name,
              {&field, [](std::string_view text, void* to) { FromField(text, *static_cast<T*>(to)); },
               [](const void* from, void* to) { *static_cast<T*>(to) = *static_cast<const T*>(from); }},
              need);
    }

    // A node of the same view, or the component or interface T on it.
    template <class T> void Link(const char* name, Ref<T>& field, Need need = Need::Required) {
        Linked(name, LinkOf(field), need);
    }
    template <class T> void Links(const char* name, std::vector<Ref<T>>& fields, Need need = Need::Required) {
        LinkedList(name,
                   {[&fields] { return fields.size(); }, [&fields](std::size_t count) { fields.resize(count); },
                    [&fields](std::size_t place) { return LinkOf(fields[place]); }},
                   need);
    }

    // Types with a Describe(Fields&) of their own: one element named as the field, or one for each record.
    template <class T> void Record(const char* name, T& record, Need need = Need::Required) {
        RecordList(name,
                   {/*single=*/true, [] { return std::size_t(1); }, [](std::size_t) {},
                    [&record](std::size_t, Fields& fields) { record.Describe(fields); }},
                   need);
    }
    template <class T> void Records(const char* name, std::vector<T>& records, Need need = Need::Required) {
        RecordList(name,
                   {/*single=*/false, [&records] { return records.size(); },
                    [&records](std::size_t count) { records.resize(count); },
                    [&records](std::size_t place, Fields& fields) { records[place].Describe(fields); }},
                   need);
    }

    // An event to which a view file may bind operations: "Popup:OnClose", or with a fixed argument "Popup:OnStars(3)";
    // several with ";".
    template <class... Args> void Listeners(const char* name, engine::Listeners<Args...>& listeners) {
        Bindings(name, listeners.Bound(), sizeof...(Args));
    }

    // An operation that it may bind: a member function with no, one or several plain arguments.
    template <class Result, class Owner, class... Args>
    void Operation(const char* name, std::type_identity_t<Owner>* owner, Result (Owner::*operation)(Args...)) {
        OfferCall<Args...>(
            name, [owner, operation](auto&&... arguments) { static_cast<void>((owner->*operation)(arguments...)); });
    }
    // Or a member function of the listener, if that exists when it is called.
    template <class Listener, class Result, class... Args>
    void Operation(const char* name, const Ref<Listener>& listener,
                   Result (std::type_identity_t<Listener>::*operation)(Args...)) {
        OfferCall<Args...>(name, [&listener, operation](auto&&... arguments) {
            if (const auto owner = listener.Lock()) static_cast<void>((owner.get()->*operation)(arguments...));
        });
    }

    struct PlainField {
        void* field;
        void (*read)(std::string_view text, void* to);
        void (*copy)(const void* from, void* to);
    };
    struct LinkTarget {
        Ref<Node> node;
        Ref<Component> component;    // none for a link to the node itself
    };
    struct LinkField {
        std::function<LinkTarget()> get;
        std::function<bool(const LinkTarget&)> set;    // for copies
        std::function<bool(Node&)> find;               // false when nothing on the node fits
    };
    struct LinkListField {
        std::function<std::size_t()> count;
        std::function<void(std::size_t)> resize;
        std::function<LinkField(std::size_t)> at;
    };
    struct RecordsField {
        bool single;
        std::function<std::size_t()> count;
        std::function<void(std::size_t)> resize;
        std::function<void(std::size_t, Fields&)> describe;
    };
    struct OfferedOperation {
        std::size_t arguments;
        void (*check)(std::span<const engine::Value>);    // throws FieldError when they are of other kinds
        std::function<void(std::span<const engine::Value>)> call;
    };

protected:
    virtual void Plain(const char* /*name*/, const PlainField&, Need) {}
    virtual void Linked(const char* /*name*/, const LinkField&, Need) {}
    virtual void LinkedList(const char* /*name*/, const LinkListField&, Need) {}
    virtual void RecordList(const char* /*name*/, const RecordsField&, Need) {}
    virtual void Bindings(const char* /*name*/, std::vector<BoundOperation>&, std::size_t /*eventValues*/) {}
    virtual void Offer(const char* /*name*/, const OfferedOperation&) {}

private:
    template <class T> static LinkField LinkOf(Ref<T>& field) {
        if constexpr (std::is_same_v<T, Node>)
            return {[&field] { return LinkTarget{field, {}}; },
                    [&field](const LinkTarget& to) {
                        field = to.node;
                        return true;
                    },
                    [&field](Node& node) {
                        field = &node;
                        return true;
                    }};
        else
            return {[&field] {
                        auto* component = dynamic_cast<Component*>(field.Get());
                        return component ? LinkTarget{&component->GetNode(), component} : LinkTarget{};
                    },
                    [&field](const LinkTarget& to) {
                        field = to.component.template As<T>();
                        return static_cast<bool>(field);
                    },
                    [&field](Node& node) {
                        for (const auto& component : node.Components())
                            if (auto found = std::dynamic_pointer_cast<T>(component)) {
                                field = found;
                                return true;
                            }
                        return false;
                    }};
    }
    template <class... Args, class Call> void OfferCall(const char* name, Call call) {
        Offer(name,
              {sizeof...(Args), [](std::span<const engine::Value> values) { ReadArguments<Args...>(values); },
               [call](std::span<const engine::Value> values) { std::apply(call, ReadArguments<Args...>(values)); }});
    }
    template <class... Args>
    static std::tuple<std::decay_t<Args>...> ReadArguments(std::span<const engine::Value> values) {
        std::tuple<std::decay_t<Args>...> arguments;
        std::size_t place = 0;
        const auto read = [&](auto& argument) {
            if (place < values.size()) ReadArgument(values[place++], argument);
        };
        std::apply([&](auto&... each) { (read(each), ...); }, arguments);
        return arguments;
    }
    static void ReadArgument(const engine::Value& value, bool& argument);
    static void ReadArgument(const engine::Value& value, std::int32_t& argument);
    static void ReadArgument(const engine::Value& value, std::int64_t& argument);
    static void ReadArgument(const engine::Value& value, float& argument);
    static void ReadArgument(const engine::Value& value, std::string& argument);
    template <NamedEnum E> static void ReadArgument(const engine::Value& value, E& argument) {    // a name or a number
        if (const std::string* name = value.Text()) return FromField(*name, argument);
        std::int64_t number;
        ReadArgument(value, number);
        FromField(std::to_string(number), argument);
    }
};

std::optional<Fields::OfferedOperation> FindOperation(Component& component, std::string_view name);

}    // namespace engine
