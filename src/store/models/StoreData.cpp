#include "store/models/StoreData.h"

#include "shell/logging/Logger.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(PartnerType) {
    static const auto names =
        engine::MakeEnumNames<PartnerType>({{PartnerType::Dodov, "Dodov"}, {PartnerType::Vidozove, "Vidozove"}});
    return names;
}

void StoreData::SetStoreSection(EStoreSection section) {
    _storeSection = section;
    Logger::Info("StoreData.StoreSection: {0}", engine::EnumName(section));
}

void StoreData::SetStoreSection(PaymentType paymentType) {
    if (paymentType == PaymentType::Chip) SetStoreSection(EStoreSection::Chips);
    if (paymentType == PaymentType::Diamond) SetStoreSection(EStoreSection::Diamonds);
}

void StoreData::SetMinimumAmountForFilter(std::int64_t amount) {
    _minimumAmountForFilter = amount;
    Logger::Info("StoreData.MinimumAmountForFilter: {0}", amount);
}

void StoreData::Reset() {
    SetStoreSection(EStoreSection::Chips);
    SetMinimumAmountForFilter(0);
    Source = "shop";
    NotEnoughReason.clear();
    Kingdom.clear();
}

}    // namespace Tessaro
