#include "store/models/Wheel.h"

#include "shell/prefs/SavedData.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(WheelType) {
    static const auto names =
        engine::MakeEnumNames<WheelType>({{WheelType::Free, "Free"}, {WheelType::Super, "Super"}});
    return names;
}

const engine::EnumNames& NamesOf(PriceType) {
    using enum PriceType;
    static const auto names = engine::MakeEnumNames<PriceType>({{Ad, "Ad"}, {Gem, "Gem"}, {InApp, "InApp"}});
    return names;
}

const engine::EnumNames& NamesOf(PrizeType) {
    using enum PrizeType;
    static const auto names = engine::MakeEnumNames<PrizeType>({{Chip, "Chip"}, {Diamond, "Diamond"}});
    return names;
}

void WheelSlotData::Describe(engine::JsonFields& fields) {
    fields.Needed("index", Index);
    fields.Needed("prize_amount", PrizeAmount);
    fields.Needed("prize_type", PrizeType);
}

void WheelSlotData::DescribeSaved(SavedFields& fields) {
    fields.Member("Index", Index);
    fields.Member("PrizeAmount", PrizeAmount);
    fields.Member("PrizeType", PrizeType);
}

void Price::Describe(engine::JsonFields& fields) {
    fields("price_type", PriceType);
    fields("price_amount", PriceAmount);
}

void Price::DescribeSaved(SavedFields& fields) {
    fields.Member("PriceType", PriceType);
    fields.Member("PriceAmount", PriceAmount);
}

std::shared_ptr<Wheel> Wheel::CreateDummy() {
    constexpr int prizeStep = 100;
    const auto wheel = std::make_shared<Wheel>();
    wheel->Prices = {{.PriceType = Tessaro::PriceType::InApp, .PriceAmount = 5}};
    for (int index = 0; index < SlotCount; ++index)
        wheel->Slots.push_back({.Index = index, .PrizeAmount = index * prizeStep});
    return wheel;
}

bool Wheel::HasSoundSlots() const {
    for (int place = 0; const WheelSlotData& slot : Slots)
        if (slot.Index != place++) return false;
    return !Slots.empty() && std::ssize(Slots) <= SlotCount;
}

void Wheel::Describe(engine::JsonFields& fields) {
    fields("slots", Slots);
    fields.Needed("segment", Segment);
    fields("min_user_chips", MinUserChips);
    fields("max_user_chips", MaxUserChips);
    fields("price", Prices);
    fields("product_id", ProductId);
}

void Wheel::DescribeSaved(SavedFields& fields) {
    fields.Member("Slots", Slots);
    fields.Member("Segment", Segment);
    fields.MemberOf32Bits("MinUserChips", MinUserChips);
    fields.MemberOf32Bits("MaxUserChips", MaxUserChips);
    fields.Member("Prices", Prices);
    fields.Member("ProductId", ProductId);
    fields.Member("Type", Type);
    fields.Member("PriceType", PriceType);
}

void ClaimableWheel::Describe(engine::JsonFields& fields) {
    fields.Needed("id", Id);
    fields.Needed("segment", Segment);
    fields.Needed("winning_index", WinningIndex);
    fields.Needed("type", Type);
    fields("is_double", IsDoublePrize);
}

}    // namespace Tessaro
