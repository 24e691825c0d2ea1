#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/json/json.h"

namespace Tessaro {

class SavedFields;

enum class WheelType { Free = 0, Super = 1 };
enum class PriceType { Ad = 0, Gem = 1, InApp = 2 };
enum class PrizeType { Chip = 0, Diamond = 1 };
const engine::EnumNames& NamesOf(WheelType);
const engine::EnumNames& NamesOf(PriceType);
const engine::EnumNames& NamesOf(PrizeType);

struct WheelSlotData {
    int Index = 0;    // its place on the wheel
    std::int64_t PrizeAmount = 0;
    Tessaro::PrizeType PrizeType = Tessaro::PrizeType::Chip;
    bool operator==(const WheelSlotData&) const = default;
    void Describe(engine::JsonFields& fields);
    void DescribeSaved(SavedFields& fields);
};

struct Price {
    Tessaro::PriceType PriceType = Tessaro::PriceType::Ad;
    float PriceAmount = 0;
    bool operator==(const Price&) const = default;
    void Describe(engine::JsonFields& fields);
    void DescribeSaved(SavedFields& fields);
};

// The wheel for one segment of the players: those whose chips lie in its range.
struct Wheel {
    static constexpr int NoUpperBound = -1;
    static constexpr int SlotCount = 15;

    std::vector<WheelSlotData> Slots;
    int Segment = 0;
    std::int64_t MinUserChips = 0, MaxUserChips = 0;
    std::vector<Price> Prices;
    std::optional<std::string> ProductId;    // of a spin in the phone's store

    // The backend doesn't send these.
    WheelType Type = WheelType::Free;
    Tessaro::PriceType PriceType = Tessaro::PriceType::Ad;

    static std::shared_ptr<Wheel> CreateDummy();    // for developers' scenes
    bool HasSoundSlots() const;                     // they are found by their places, and have to fit on the disc
    bool operator==(const Wheel&) const = default;
    bool HoldsChips(std::int64_t chips) const {
        return chips >= MinUserChips && (chips <= MaxUserChips || MaxUserChips == NoUpperBound);
    }
    void Describe(engine::JsonFields& fields);
    void DescribeSaved(SavedFields& fields);
};

// A paid spin. The backend has drawn its slot already.
struct ClaimableWheel {
    std::int64_t Id = 0;
    int Segment = 0;
    int WinningIndex = 0;
    WheelType Type = WheelType::Free;
    bool IsDoublePrize = false;
    void Describe(engine::JsonFields& fields);
};

}    // namespace Tessaro
