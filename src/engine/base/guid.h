#pragma once
#include <array>
#include <cstdint>
#include <string>

namespace engine {

struct Guid {
    std::array<std::uint8_t, 16> bytes{};    // zeros at first

    static Guid Random();              // version 4, from the system's generator
    std::string ToText() const;        // 36 characters, lower case, hyphens
    std::int64_t LastEight() const;    // big-endian; of a random one always negative
    friend bool operator==(const Guid&, const Guid&) = default;
};

}    // namespace engine
