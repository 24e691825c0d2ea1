#pragma once
#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core_runtime/util/Snid.h"

namespace Vantor::Orvik::Services::Common {

using Core::Util::Snid;

// The empty value of a social network.
Snid NoSnid();

// An id greater than zero, or zero when empty. Anything else is reported and leaves it empty.
template <class Kind> class PositiveId {
public:
    std::int64_t Value() const { return _value; }
    std::string ToString() const { return std::to_string(_value); }
    std::int32_t GetHashCode() const { return static_cast<std::int32_t>(_value ^ (_value >> 32)); }
    friend bool operator==(const Kind& a, const Kind& b) { return a._value == b._value; }
    friend auto operator<=>(const Kind& a, const Kind& b) { return a._value <=> b._value; }

protected:
    std::int64_t _value = 0;
};

// A user of Vantor's backend.
class Kesh : public PositiveId<Kesh> {
public:
    Kesh() = default;
    explicit Kesh(std::int64_t kesh);
    explicit Kesh(std::string_view text);
};

// A player of one application.
class Pid : public PositiveId<Pid> {
public:
    Pid() = default;
    explicit Pid(std::int64_t pid);
    explicit Pid(std::string_view text);

    Kesh ToKesh() const { return Kesh(_value); }
    static Pid FromKesh(Kesh kesh) { return Pid(kesh.Value()); }
};

// A user's id at a social network. "", "0" and "1" are reported and leave it empty.
class Snuid {
public:
    Snuid() = default;
    explicit Snuid(std::string_view snuid);

    std::string ToString() const { return _snuid.value_or("not set"); }
    std::size_t GetHashCode() const { return _snuid ? std::hash<std::string>()(*_snuid) : 0; }
    friend auto operator<=>(const Snuid&, const Snuid&) = default;

private:
    std::optional<std::string> _snuid;
};

struct PidInfo {
    Common::Snid Snid = NoSnid();
    Pid PlayerId = {};

    std::string ToString() const { return "snid = " + Snid.ToString() + ", pid = " + PlayerId.ToString(); }
};

struct KeshInfo {
    Common::Snid Snid = NoSnid();
    Common::Kesh Kesh = {};

    std::string ToString() const { return "snid = " + Snid.ToString() + ", kesh = " + Kesh.ToString(); }
};

}    // namespace Vantor::Orvik::Services::Common
