#pragma once
#include <concepts>
#include <variant>

#include "core_runtime/util/ClientId.h"
#include "core_runtime/util/Snid.h"
#include "engine/base/value.h"
#include "sdk_services/common/Identifiers.h"
#include "tracking/model/Taxonomy.h"

namespace Vantor::Orvik::Services::Track {

using Common::Kesh, Common::Pid, Common::Snuid, Core::Util::ClientId, Core::Util::Snid;

// An argument that may be absent: a number, a flag, a text or an id, or an optional of these. It refers to the text it
// was made from, so it is for passing, not for keeping.
class TrackValue {
public:
    using Storage = std::variant<std::monostate, bool, std::int64_t, double, std::string_view, Snuid>;

    TrackValue(std::nullopt_t) {}
    template <class T> TrackValue(const std::optional<T>& value) {
        if (value) *this = TrackValue(*value);
    }

    template <std::same_as<bool> T> TrackValue(T flag) : _value(flag) {}    // so no pointer converts to bool
    TrackValue(std::int32_t number) : _value(std::int64_t{number}) {}
    TrackValue(std::int64_t number) : _value(number) {}
    TrackValue(double number) : _value(number) {}
    TrackValue(std::string_view text) {
        if (!text.empty()) _value = text;
    }
    TrackValue(const std::string& text) : TrackValue(std::string_view(text)) {}
    TrackValue(const char* text) : TrackValue(std::string_view(text ? text : "")) {}

    TrackValue(const Snid& id) : TrackValue(static_cast<std::int32_t>(id)) {}
    TrackValue(const ClientId& id) : TrackValue(static_cast<std::int32_t>(id)) {}
    TrackValue(const Kesh& id) : TrackValue(id.Value()) {}
    TrackValue(const Pid& id) : TrackValue(id.Value()) {}
    TrackValue(const Snuid& id) : _value(id) {}

    bool IsSet() const { return !std::holds_alternative<std::monostate>(_value); }
    const Storage& Get() const { return _value; }
    std::string ToString() const;    // invariant; a flag in lower case
    engine::Value ToValue() const;

private:
    Storage _value;
};

}    // namespace Vantor::Orvik::Services::Track
