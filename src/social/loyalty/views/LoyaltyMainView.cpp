#include "social/loyalty/views/LoyaltyMainView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void LoyaltyMainView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("earnPanel", earnPanel);
    fields.Link("earnText", earnText);
    fields.Link("pointsText", pointsText);
    fields.Link("circularBar", circularBar);
    fields.Links("ladderLabels", ladderLabels);
    fields.Link("buyChipsText", buyChipsText);
    fields.Link("buyButton", buyButton);
    fields.Link("hintRow", hintRow);
    fields.Link("prizeList", prizeList);
    fields.Link("card", card);
    fields.Link("slider", slider);
    fields.Link("tierIcon", tierIcon);
    fields.Operation("OnBuyChipsButtonPressed", _listener, &ILoyaltyMainListener::OnBuyChipsButtonPressed);
    fields.Operation("OnInfoButtonPressed", _listener, &ILoyaltyMainListener::OnInfoButtonPressed);
    fields.Operation("OnCloseButtonPressed", _listener, &ILoyaltyMainListener::OnCloseButtonPressed);
}

// What is beside it moves to the middle.
void LoyaltyMainView::HideBuyButton() {
    buyButton->SetActive(false);
    buyChipsText->GetRectangle().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    buyChipsText->GetRectangle().FitToContents();
    hintRow->SetEnabled(true);
}

void LoyaltyMainView::FillEarnUserPoints(std::int64_t boughtChips, int bonus) {
    earnText->SetText(
        Util::Localized("loyalty_newbuy_info", Util::NumberToString(boughtChips), Util::NumberToString(bonus)));
    earnPanel->SetActive(true);
}

void LoyaltyMainView::FillUserPointsSection(const LoyaltyPrizes& prizes, std::int64_t startBonusPoints,
                                            std::int64_t userBonusPoints) {
    earnPanel->SetActive(false);
    for (std::size_t i = 0; i < ladderLabels.size(); ++i) {
        ladderLabels[i]->SetActive(i < prizes.size());
        if (i < prizes.size())
            ladderLabels[i]->GetInChildren<engine::Text>()->SetText(Util::NumberToString(prizes[i].Chips));
    }

    const int maxBonusPerMonth = prizes.empty() ? 0 : prizes.back().Bonus;
    const auto barAt = [&](std::int64_t points) {
        return maxBonusPerMonth > 0 ? std::clamp(LoyaltyHelper::GetSliderPercent(points, maxBonusPerMonth), 0.f, 1.f)
                                    : 0;
    };
    const auto showPoints = [this](std::int64_t points) { pointsText->SetText(Util::NumberToString(points)); };
    circularBar->SetFill(barAt(startBonusPoints));
    showPoints(startBonusPoints);
    _counting = engine::Sequence()
                    .Append(engine::Move<std::int64_t>(
                        &GetNode(), [=] { return startBonusPoints; }, showPoints, userBonusPoints, 1.5f))
                    .Insert(0.25f, engine::FillTo(circularBar->GetNode(), barAt(userBonusPoints), 1.25f))
                    .Start();
}

void LoyaltyMainView::FillBuyChipsSection(std::int64_t lastPrizeChips) {
    buyChipsText->SetText(Util::Localized("loyalty_main_buy_chips_done", Util::NumberToString(lastPrizeChips)));
}

void LoyaltyMainView::FillBuyChipsSection(std::int64_t remainingBonus, std::int64_t nextPrizeChips) {
    buyChipsText->SetText(
        Util::Localized("loyalty_main_buy_chips_info", remainingBonus, Util::NumberToString(nextPrizeChips)));
}

void LoyaltyMainView::FillPrizeSectionItems(const LoyaltyPrizes& prizes, std::int64_t currentChips) {
    if (prizes.empty()) buyChipsText->SetKey("loyalty_main_unavailable");
    const auto items = prizeList->GetAllInChildren<LoyaltyPrizeItemView>();
    for (std::size_t i = 0; i < items.size(); ++i) {
        items[i]->GetNode().SetActive(i < prizes.size());
        if (i >= prizes.size()) continue;
        const LoyaltyPrize& prize = prizes[prizes.size() - 1 - i];
        items[i]->Fill(Util::NumberToString(prize.Chips),
                       Util::Localized("loyalty_main_prize", Util::NumberToString(prize.Bonus)),
                       prize.Chips == currentChips);
    }
}

void LoyaltyMainView::FillCardSection(const LoyaltyMember& member, std::int64_t sliderThreshold,
                                      std::int64_t sliderCurrent) {
    card->Wear(member);
    card->SetCardText(Util::Localized("loyalty_main_card_title") + ": " + LoyaltyCardView::TierText(member.Type),
                      LoyaltyHelper::ToColor(member.Type));
    slider->SetLoyaltyType(member.Type);
    slider->SetValue(sliderCurrent, sliderThreshold);
    tierIcon->SetLoyaltyType(member.Type);
}

}    // namespace Tessaro
