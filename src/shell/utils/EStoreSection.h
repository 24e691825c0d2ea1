/*
 * Ties sections of the store to placements of the offer wall, and gives both enums the tables of
 * names that conversions by name look through.
 */
#pragma once
#include "engine/base/enum_names.h"

namespace Tessaro {

// No member has the value 3.
enum class EStoreSection { Chips = 0, Diamonds = 1, Dodov = 2, VidozOve = 4, None = 5 };
enum class PlacementType { None = -1, DiamondOfferWall = 0, ChipsOfferWall = 1 };    // of the offer wall

// The argument picks the overload by its type alone; its value isn't read. The table is built at
// the first call and then shared.
inline const engine::EnumNames& NamesOf(PlacementType) {
    using enum PlacementType;
    static const auto names = engine::MakeEnumNames<PlacementType>(
        {{None, "None"}, {DiamondOfferWall, "DiamondOfferWall"}, {ChipsOfferWall, "ChipsOfferWall"}});
    return names;
}

inline const engine::EnumNames& NamesOf(EStoreSection) {
    using enum EStoreSection;
    static const auto names = engine::MakeEnumNames<EStoreSection>(
        {{Chips, "Chips"}, {Diamonds, "Diamonds"}, {Dodov, "Dodov"}, {VidozOve, "VidozOve"}, {None, "None"}});
    return names;
}

namespace EStoreExtension {

// Only two sections have an offer wall; others, such as Dodov, give None.
inline PlacementType GetPlacementType(EStoreSection section) {
    switch (section) {
        case EStoreSection::Chips: return PlacementType::ChipsOfferWall;
        case EStoreSection::Diamonds: return PlacementType::DiamondOfferWall;
        default: return PlacementType::None;
    }
}

}    // namespace EStoreExtension
}    // namespace Tessaro
