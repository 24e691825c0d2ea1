#pragma once
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/errors.h"
#include "engine/base/type_name.h"
#include "engine/storage/object_graph.h"

// How the game's values stand in the preferences file: plain values, lists, enumerations, and records. A record names
// its members in a function DescribeSaved(SavedFields&), for reading and writing. SavedTypes.cpp lists the types.
namespace Tessaro {

template <class T> engine::Value ToSaved(const T& value);
template <class T> engine::Value ToSaved(const std::vector<T>& list);
template <class T> engine::Value ToSaved(const std::optional<T>& value) {
    return value ? ToSaved(*value) : engine::Value();
}
template <class T> engine::Value ToSaved(const std::shared_ptr<T>& value) {
    return value ? ToSaved(*value) : engine::Value();
}

// These throw engine::CastError for a value of another kind.
template <class T> void FromSaved(const engine::Value& saved, T& value);
template <class T> void FromSaved(const engine::Value& saved, std::vector<T>& list);    // null gives an empty list
template <class T> void FromSaved(const engine::Value& saved, std::optional<T>& value) {
    if (saved.IsNone()) value.reset();
    else FromSaved(saved, value.emplace());
}
template <class T> void FromSaved(const engine::Value& saved, std::shared_ptr<T>& value) {
    value = saved.IsNone() ? nullptr : std::make_shared<T>();
    if (value) FromSaved(saved, *value);
}

template <class T>
inline constexpr bool IsPlain =
    std::is_same_v<T, bool> || std::is_same_v<T, std::int32_t> || std::is_same_v<T, std::int64_t> ||
    std::is_same_v<T, float> || std::is_same_v<T, double> || std::is_same_v<T, std::string> ||
    std::is_same_v<T, engine::DateTime>;

class SavedFields {
public:
    explicit SavedFields(engine::ValueMap* to) : _to(to) {}
    explicit SavedFields(const engine::ValueMap* from) : _from(from) {}

    template <class T> void Member(const char* name, T& member) {
        if (_to) _to->Set(name, ToSaved(member));
        else if (const engine::Value* saved = _from->Find(name)) FromSaved(*saved, member);
    }

    // Of 64 bits, though the file has only 32 for it. Whoever saves it looks first whether it fits.
    void MemberOf32Bits(const char* name, std::int64_t& member) {
        auto saved = static_cast<std::int32_t>(member);
        Member(name, saved);
        if (_from) member = saved;
    }

private:
    engine::ValueMap* _to = nullptr;
    const engine::ValueMap* _from = nullptr;
};

// "Web.Environment" for Tessaro::Web::Environment.
template <class T> std::string SavedTypeName() {
    const std::string name = engine::FullTypeName<T>(), game = "Tessaro.";
    return name.starts_with(game) ? name.substr(game.size()) : name;
}

template <class T> engine::Value ToSaved(const std::vector<T>& list) {
    static_assert(!IsPlain<T> || std::is_same_v<T, std::string>,
                  "the file holds lists of texts and of listed types only");
    engine::ValueList saved;
    for (const T& item : list) saved.push_back(ToSaved(item));
    return saved;
}

template <class T> engine::Value ToSaved(const T& value) {
    if constexpr (std::is_enum_v<T>) {
        return engine::ToValue({.type = SavedTypeName<T>(), .number = static_cast<std::int32_t>(value)});
    } else if constexpr (requires(T& record, SavedFields& fields) { record.DescribeSaved(fields); }) {
        engine::GraphObject object{.type = SavedTypeName<T>()};
        SavedFields fields(&object.members);
        const_cast<T&>(value).DescribeSaved(fields);    // changes nothing
        return engine::ToValue(std::move(object));
    } else {
        static_assert(IsPlain<T>, "the file can't hold this");
        return value;
    }
}

template <class T> void FromSaved(const engine::Value& saved, std::vector<T>& list) {
    if (!saved.IsNone() && !saved.List()) throw engine::CastError("The preference is no list");
    list.clear();
    if (const auto items = saved.List())
        for (const engine::Value& item : *items) FromSaved(item, list.emplace_back());
}

template <class T> void FromSaved(const engine::Value& saved, T& value) {
    const engine::GraphObject* object = engine::FindGraphObject(saved);
    const bool isSame = object && object->type == SavedTypeName<T>();
    if constexpr (std::is_enum_v<T>) {
        if (isSame) return void(value = static_cast<T>(object->number));
    } else if constexpr (requires(T& record, SavedFields& fields) { record.DescribeSaved(fields); }) {
        SavedFields fields(isSame ? &object->members : nullptr);
        if (isSame) return value.DescribeSaved(fields);
    } else if (const T* plain = saved.As<T>()) {
        return void(value = *plain);
    }
    throw engine::CastError("The preference is no " + engine::FullTypeName<T>());
}

}    // namespace Tessaro
