#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace Vantor::Orvik::Services::Track {

using OptionalText = std::optional<std::string>;

// The five levels by which most calls are classified. An absent level differs from an empty one.
struct Taxonomy {
    OptionalText Kingdom{}, Phylum{}, Class{}, Family{}, Genus{};

    std::string ToString() const;    // the set levels: "Phylum = p, Genus = g"
    std::int32_t GetHashCode() const;
    friend bool operator==(const Taxonomy&, const Taxonomy&) = default;
};

}    // namespace Vantor::Orvik::Services::Track
