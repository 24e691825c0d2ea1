/*
 * Reads the server's interstitial placements from JSON and evaluates their rules. The Describe
 * methods tie JSON keys to fields, and small tables translate the server's words and signs into
 * enum values. CanPassRule then compares the player's chips or level with the value of one rule;
 * combining several rules is left to the caller.
 */
#include "ads/game/InterstitialPlacement.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(InterstitialPlacement::PlacementType) {
    using enum InterstitialPlacement::PlacementType;
    static const auto names =
        engine::MakeEnumNames<InterstitialPlacement::PlacementType>({{Unknown, "Unknown"}, {Lobby, "Lobby"}});
    return names;
}

void InterstitialPlacement::Describe(engine::JsonFields& fields) {
    using enum PlacementType;
    // These are the names used in the JSON, kept apart from NamesOf above: the same Lobby is
    // interstitial_lobby here and Lobby there.
    static const auto types = engine::MakeEnumNames<PlacementType>({{Lobby, "interstitial_lobby"}});
    fields("type", Type, types, {Unknown});
    fields("config", Config);
    fields("rules", Rules);
}

void InterstitialPlacement::Config::Describe(engine::JsonFields& fields) {
    fields("max_view_count", DisplayLimit);
    fields("view_frequency_by_game", FrequencyByGame);
}

void InterstitialPlacement::RuleSet::Describe(engine::JsonFields& fields) {
    using Target = CompareTargetEnum;
    using Relation = CompareRelationEnum;
    static const auto targets = engine::MakeEnumNames<Target>({{Target::Chip, "chip"}, {Target::Level, "level"}});
    static const auto relations = engine::MakeEnumNames<Relation>({{Relation::LessThan, "<"},
                                                                   {Relation::LessThanEqual, "<="},
                                                                   {Relation::Equal, "="},
                                                                   {Relation::Greater, ">"},
                                                                   {Relation::GreaterThanEqual, ">="}});
    fields("value", CompareValue);
    fields("field", CompareTarget, targets, {Target::Unknown});
    fields("relation", CompareRelation, relations, {Relation::Unknown});
}

// For example, the target Chip with >= and the value 5000 passes at 5000 chips and fails at 4999.
// The comparison is done in 64 bits, so a large balance isn't cut down to the int of the rule.
bool InterstitialPlacement::RuleSet::CanPassRule(std::int64_t chips, std::int64_t level) const {
    // Without this check an unknown target would be compared as a level by the line below.
    if (CompareTarget != CompareTargetEnum::Chip && CompareTarget != CompareTargetEnum::Level) return false;
    const std::int64_t number = CompareTarget == CompareTargetEnum::Chip ? chips : level;
    switch (CompareRelation) {
        case CompareRelationEnum::LessThan: return number < CompareValue;
        case CompareRelationEnum::LessThanEqual: return number <= CompareValue;
        case CompareRelationEnum::Equal: return number == CompareValue;
        case CompareRelationEnum::Greater: return number > CompareValue;
        case CompareRelationEnum::GreaterThanEqual: return number >= CompareValue;
        // An unknown relation fails, and since InterstitialAdService needs each rule to pass, it
        // blocks the whole placement.
        default: return false;
    }
}

}    // namespace Tessaro
