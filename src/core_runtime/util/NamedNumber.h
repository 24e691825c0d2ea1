#pragma once
#include <compare>
#include <cstdint>
#include <string>

namespace Vantor::Core::Util {

// A number that the backend knows, with a name for people. The name doesn't count in comparisons.
template <class Kind> class NamedNumber {
public:
    const std::string& ToString() const { return _name; }
    friend bool operator==(const Kind& a, const Kind& b) { return a._value == b._value; }
    friend auto operator<=>(const Kind& a, const Kind& b) { return a._value <=> b._value; }

protected:
    NamedNumber(std::int32_t value, std::string name) : _value(value), _name(std::move(name)) {}
    std::int32_t _value;

private:
    std::string _name;
};

}    // namespace Vantor::Core::Util
