#pragma once
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json/json.h"

namespace Tessaro {

enum class AgeGateType { None = 0, Date = 1, Binary = 2, Range = 3, Age = 4 };
const engine::EnumNames& NamesOf(AgeGateType);

struct AgeGateTypeExtension {
    static AgeGateType GetAgeGateType(std::string_view text);    // None for an unknown one
    static std::string GetAgeGateTypeClazz(AgeGateType type);    // empty for None
};

// An age range. RangeText is empty if it couldn't be read.
struct RegionalAgeRange {
    static constexpr int NoMin = std::numeric_limits<int>::min(), NoMax = std::numeric_limits<int>::max();

    int Min = 0, Max = 0;
    std::string RangeText = {};    // "0-12", "18+"

    bool IsRead() const { return !RangeText.empty(); }
    static RegionalAgeRange Parse(const std::optional<std::string>& lower, const std::optional<std::string>& upper);
};

// The gate's settings, which come as the variables of its experiment.
struct AgeGateData {
    int MinAge = 0;
    bool Show = false;
    std::int64_t Cooldown = 0;    // seconds
    std::string RawRanges, Version;
    AgeGateType Type = AgeGateType::None;
    std::vector<RegionalAgeRange> AgeRanges;
    std::string VaroVariant;

    void ParseRanges();    // logs what it can't read
    bool OffersWayIn() const;
    std::string ToString() const;
    void Describe(engine::JsonFields& fields);
};

}    // namespace Tessaro
