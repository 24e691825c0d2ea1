#pragma once
#include <cstdint>
#include <vector>

#include "engine/json/json.h"

namespace Tessaro {

// When the server lets a full-screen ad come up.
struct InterstitialPlacement {
    enum class PlacementType { Unknown = 0, Lobby = 1 };
    struct Config {
        int DisplayLimit = 0;       // in 24 hours
        int FrequencyByGame = 0;    // after every so many games: 0 never, -1 each
        void Describe(engine::JsonFields& fields);
    };
    struct RuleSet {
        enum class CompareTargetEnum { Unknown = 0, Chip = 1, Level = 2 };
        enum class CompareRelationEnum {
            Unknown = 0,
            LessThan = 1,
            LessThanEqual = 2,
            Equal = 3,
            Greater = 4,
            GreaterThanEqual = 5
        };

        int CompareValue = 0;
        CompareTargetEnum CompareTarget = CompareTargetEnum::Unknown;
        CompareRelationEnum CompareRelation = CompareRelationEnum::Unknown;
        bool CanPassRule(std::int64_t chips, std::int64_t level) const;    // never when something is unknown
        void Describe(engine::JsonFields& fields);
    };

    PlacementType Type = PlacementType::Unknown;
    InterstitialPlacement::Config Config;
    std::vector<RuleSet> Rules;
    void Describe(engine::JsonFields& fields);
};

const engine::EnumNames& NamesOf(InterstitialPlacement::PlacementType);

}    // namespace Tessaro
