#include "social/loyalty/LoyaltyInfoController.h"

#include "engine/base/number_text.h"

namespace Tessaro {

engine::Task<> LoyaltyInfoController::LoadView() {
    return LoadInto(_infoView, ViewName::LoyaltyInfoView, ViewLayer::Top, this);
}

void LoyaltyInfoController::ShowClub() {
    _infoView->SetCardsData(Progress());
    _infoView->SetChipBonusesData(Packages(), _loyaltyUserModel->LoyaltyType);
    _infoView->SetlPrizeSectionItems(_loyaltyInfoModel->LoyaltyPrizes);
}

// The first tier's table says which packages there are. What another table lacks earns nothing.
std::vector<LoyaltyPackage> LoyaltyInfoController::Packages() const {
    auto tables = _loyaltyInfoModel->LoyaltyBonuses;
    std::vector<LoyaltyPackage> packages;
    for (const auto& [chips, points] : tables[LoyaltyType::Plus].BonusPairs) {
        LoyaltyPackage package;
        if (!engine::TryParseNumber(chips, engine::NumberStyle::Whole, package.Chips)) continue;
        for (std::size_t i = 0; i < LoyaltyTiers.size(); ++i)
            package.Points[i] = tables[LoyaltyTiers[i]].BonusPairs[chips];
        packages.push_back(package);
    }
    std::ranges::sort(packages, {}, &LoyaltyPackage::Chips);
    return packages;
}

}    // namespace Tessaro
