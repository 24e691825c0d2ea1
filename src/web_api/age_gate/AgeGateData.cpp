/*
 * Turns the text settings of the age gate into typed values and age ranges. The JSON reader fills
 * the plain fields through Describe; ParseRanges must run after that, because it needs both
 * RawRanges and Type. OffersWayIn then judges the parsed list, and the service relies on it before
 * it asks anybody.
 */
#include "web_api/age_gate/AgeGateData.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "engine/base/value.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(AgeGateType) {
    using enum AgeGateType;
    static const auto names =
        engine::MakeEnumNames<AgeGateType>({{Date, "date"}, {Binary, "binary"}, {Range, "range"}, {Age, "age"}});
    return names;
}

AgeGateType AgeGateTypeExtension::GetAgeGateType(std::string_view text) {
    return static_cast<AgeGateType>(NamesOf(AgeGateType()).ValueOf(text).value_or(0));
}

std::string AgeGateTypeExtension::GetAgeGateTypeClazz(AgeGateType type) {
    // None has no entry in the table of names, so it is answered here.
    return type == AgeGateType::None ? "" : engine::EnumName(type);
}

RegionalAgeRange RegionalAgeRange::Parse(const std::optional<std::string>& lower,
                                         const std::optional<std::string>& upper) {
    RegionalAgeRange range{.Min = NoMin, .Max = NoMax};
    try {
        if (lower) range.Min = engine::ReadJson<int>(*lower);
        if (upper) range.Max = engine::ReadJson<int>(*upper);
    } catch (const std::exception& error) {
        Logger::Error("[RegionalAgeRange] Error while parsing: {0}", error.what());
    }
    // An open lower side is shown as 0 and an open upper side as a plus: no lower bound with "12"
    // gives "0-12", and "18" with no upper bound gives "18+".
    range.RangeText = std::to_string(range.Min == NoMin ? 0 : range.Min) +
                      (range.Max == NoMax ? "+" : "-" + std::to_string(range.Max));
    return range;
}

void AgeGateData::ParseRanges() try {
    // For the other types AgeRanges stays empty, so OffersWayIn is false.
    if (RawRanges.empty() || (Type != AgeGateType::Range && Type != AgeGateType::Age)) return;
    const auto elements = engine::ReadJson<std::vector<engine::Value>>(RawRanges);
    // The list gets its full size first. If an element throws, it and those after it remain as
    // unread ranges with an empty RangeText, and the ones before it keep their positions.
    AgeRanges.resize(elements.size());
    for (std::size_t i = 0; i < elements.size(); ++i) {
        const auto bounds = engine::ReadJson<std::vector<std::optional<std::string>>>(engine::WriteJson(elements[i]));
        if (bounds.size() < 2) throw engine::FormatError("a range has two bounds");
        AgeRanges[i] = RegionalAgeRange::Parse(bounds[0], bounds[1]);
    }
} catch (const engine::FormatError& error) { Logger::Error("[AgeGateData] Error while parsing: {0}", error.what()); }

// Ranges that were all read are offered even if each is too young. If some couldn't be read, one of the others has to
// be old enough: otherwise a broken setting would lock everybody out.
bool AgeGateData::OffersWayIn() const {
    // The upper bound counts: with a MinAge of 13, "0-12" doesn't lead in, but "10-15" and "18+"
    // do.
    const auto leadsIn = [this](const RegionalAgeRange& range) { return range.IsRead() && range.Max >= MinAge; };
    return !AgeRanges.empty() &&
           (std::ranges::all_of(AgeRanges, &RegionalAgeRange::IsRead) || std::ranges::any_of(AgeRanges, leadsIn));
}

std::string AgeGateData::ToString() const {
    return engine::Format("min_age: {0}, show: {1}, cooldown: {2}, ranges: {3}, version: {4}, type: {5}", MinAge, Show,
                          Cooldown, RawRanges, Version, AgeGateTypeExtension::GetAgeGateTypeClazz(Type));
}

// AgeRanges and VaroVariant are left out because they aren't among the variables; the service
// fills them after reading.
void AgeGateData::Describe(engine::JsonFields& fields) {
    fields("min_age", MinAge);
    fields("show", Show);
    fields("cooldown", Cooldown);
    fields("ranges", RawRanges);
    fields("version", Version);
    fields("type", Type, AgeGateType::None);
}

}    // namespace Tessaro
