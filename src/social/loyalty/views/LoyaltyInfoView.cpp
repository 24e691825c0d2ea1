#include "social/loyalty/views/LoyaltyInfoView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void LoyaltyInfoView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("cardsArea", cardsArea);
    fields.Link("tierIcon", tierIcon);
    fields.Link("chipColumn", chipColumn);
    fields.Links("tierColumns", tierColumns);
    fields.Link("prizeList", prizeList);
    fields.Operation("OnBackButtonPressed", _listener, &ILoyaltyInfoListener::OnBackButtonPressed);
}

// The first cell is the header. Numbers beyond the last cell are left out.
static void FillColumn(const engine::Node& column, const std::vector<std::int64_t>& numbers, bool isSelected) {
    const auto cells = column.GetAllInChildren<LoyaltyInfoColumnElementView>();
    for (std::size_t i = 0; i < cells.size(); ++i) {
        cells[i]->GetNode().SetActive(i <= numbers.size());
        cells[i]->SetSelected(isSelected);
        if (i > 0 && i <= numbers.size()) cells[i]->SetText(Util::NumberToString(numbers[i - 1]));
    }
}

void LoyaltyInfoView::SetUserData(const LoyaltyMember& member) {
    tierIcon->SetLoyaltyType(member.Type);
    cardsArea->FillUserData(member);
    cardsArea->MarkOwnCard(member.Type);
}

void LoyaltyInfoView::SetChipBonusesData(const std::vector<LoyaltyPackage>& packages, LoyaltyType loyaltyType) {
    std::vector<std::int64_t> numbers(packages.size());
    std::ranges::transform(packages, numbers.begin(), &LoyaltyPackage::Chips);
    FillColumn(*chipColumn, numbers, /*isSelected=*/false);
    for (std::size_t tier = 0; tier < LoyaltyTiers.size(); ++tier) {
        std::ranges::transform(packages, numbers.begin(), [&](const auto& package) { return package.Points[tier]; });
        FillColumn(*tierColumns.at(tier), numbers, LoyaltyTiers[tier] == loyaltyType);
    }
}

void LoyaltyInfoView::SetlPrizeSectionItems(const LoyaltyPrizes& prizes) {
    const auto items = prizeList->GetAllInChildren<LoyaltyPrizeItemView>();
    for (std::size_t i = 0; i < items.size(); ++i) {
        items[i]->GetNode().SetActive(i < prizes.size());
        if (i >= prizes.size()) continue;
        const char* unit =
            i + 1 == prizes.size() ? "loyalty_faq_section_9_bonus_element_last" : "loyalty_faq_section_9_bonus_element";
        items[i]->Fill(Util::NumberToString(prizes[i].Bonus) + " " + Util::Localized(unit),
                       Util::Localized("loyalty_faq_section_9_chip_element", Util::NumberToString(prizes[i].Chips)));
    }
}

}    // namespace Tessaro
