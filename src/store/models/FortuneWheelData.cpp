#include "store/models/FortuneWheelData.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "shell/logging/Logger.h"
#include "shell/prefs/SavedData.h"

namespace Tessaro {

static constexpr std::int64_t NobodysChips = std::numeric_limits<std::int64_t>::max();

// The backend names the active wheels by their places, so one that couldn't be read keeps its own, empty.
static void FillGaps(FortuneWheelData::Wheels& wheels) {
    int segment = std::numeric_limits<int>::min();
    for (auto& wheel : wheels) {
        if (!wheel) {
            wheel = std::make_shared<Wheel>();
            wheel->Segment = segment;
            wheel->MinUserChips = NobodysChips;
        }
        segment = wheel->Segment;
    }
}

static FortuneWheelData::Wheels PrepareWheels(FortuneWheelData::Wheels wheels, WheelType type, PriceType priceType) {
    FillGaps(wheels);
    std::ranges::stable_sort(wheels, {}, &Wheel::Segment);
    while (!wheels.empty() && wheels.back()->MinUserChips == NobodysChips) wheels.pop_back();
    for (const auto& wheel : wheels) {
        wheel->Type = type;
        wheel->PriceType = priceType;
        std::ranges::stable_sort(wheel->Slots, {}, &WheelSlotData::Index);
        if (wheel->MinUserChips == NobodysChips) continue;
        if (!wheel->HasSoundSlots())
            Logger::Error("[FortuneWheelData] {0} wheel {1} is left out: it has {2} slots, not up to {3} from 0 on",
                          engine::EnumName(type), wheel->Segment, wheel->Slots.size(), Wheel::SlotCount);
        const bool hasPrice = wheel->ProductId || std::ranges::any_of(wheel->Prices, &Price::PriceAmount);
        if (type == WheelType::Super && !hasPrice)
            Logger::Error("[FortuneWheelData] {0} wheel {1} is left out: it has no price", engine::EnumName(type),
                          wheel->Segment);
    }
    return wheels;
}

void FortuneWheelData::Fill(std::string checksum, Wheels freeWheels, Wheels superWheels) {
    Checksum = std::move(checksum);
    FreeWheels = PrepareWheels(std::move(freeWheels), WheelType::Free, PriceType::Ad);
    SuperWheels = PrepareWheels(std::move(superWheels), WheelType::Super, PriceType::Gem);
    OnDataUpdated.Raise();
}

bool FortuneWheelData::CanBeSaved() const {
    const auto fits = [](const std::shared_ptr<Wheel>& wheel) {
        return std::in_range<std::int32_t>(wheel->MinUserChips) && std::in_range<std::int32_t>(wheel->MaxUserChips);
    };
    return std::ranges::all_of(FreeWheels, fits) && std::ranges::all_of(SuperWheels, fits);
}

void FortuneWheelData::DescribeSaved(SavedFields& fields) {
    fields.Member("Checksum", Checksum);
    fields.Member("FreeWheels", FreeWheels);
    fields.Member("SuperWheels", SuperWheels);
}

}    // namespace Tessaro
