#include "store/models/FortuneWheelData.h"

#include <algorithm>
#include <utility>

#include "shell/prefs/SavedData.h"

namespace Tessaro {

static FortuneWheelData::Wheels PrepareWheels(FortuneWheelData::Wheels wheels, WheelType type, PriceType priceType) {
    std::erase(wheels, nullptr);
    std::ranges::stable_sort(wheels, {}, &Wheel::Segment);
    for (const auto& wheel : wheels) {
        wheel->Type = type;
        wheel->PriceType = priceType;
        std::ranges::stable_sort(wheel->Slots, {}, &WheelSlotData::Index);
    }
    return wheels;
}

void FortuneWheelData::Fill(std::string checksum, Wheels freeWheels, Wheels superWheels) {
    Checksum = std::move(checksum);
    FreeWheels = PrepareWheels(std::move(freeWheels), WheelType::Free, PriceType::Ad);
    SuperWheels = PrepareWheels(std::move(superWheels), WheelType::Super, PriceType::Gem);
    OnDataUpdated.Raise();
}

void FortuneWheelData::DescribeSaved(SavedFields& fields) {
    fields.Member("Checksum", Checksum);
    fields.Member("FreeWheels", FreeWheels);
    fields.Member("SuperWheels", SuperWheels);
}

}    // namespace Tessaro
