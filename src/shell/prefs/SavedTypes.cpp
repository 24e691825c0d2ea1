#include "shell/prefs/SavedTypes.h"

namespace Tessaro {

// Names and order are those of the files that players have.
const engine::GraphTypes& SavedTypes() {
    static const engine::GraphTypes types{
        "Game",
        {{"LoginType", {}},
         {"Web.Environment", {}},
         {"LeaderboardPrefData", {{"PrevWeekLastSeen", "long"}}},
         {"FortuneWheelData", {{"Checksum", "text"}, {"FreeWheels", "Wheel[]"}, {"SuperWheels", "Wheel[]"}}},
         {"Wheel",
          {{"Slots", "WheelSlotData[]"},
           {"Segment", "int"},
           {"MinUserChips", "int"},
           {"MaxUserChips", "int"},
           {"Prices", "Price[]"},
           {"ProductId", "text"},
           {"Type", "WheelType"},
           {"PriceType", "PriceType"}}},
         {"WheelSlotData", {{"Index", "int"}, {"PrizeAmount", "long"}, {"PrizeType", "PrizeType"}}},
         {"Price", {{"PriceType", "PriceType"}, {"PriceAmount", "float"}}},
         {"WheelType", {}},
         {"PriceType", {}},
         {"PrizeType", {}}}};
    return types;
}

}    // namespace Tessaro
