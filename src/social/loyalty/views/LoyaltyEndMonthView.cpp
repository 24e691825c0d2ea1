#include "social/loyalty/views/LoyaltyEndMonthView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void LoyaltyEndMonthView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("card", card);
    fields.Link("banner", banner);
    fields.Link("chest", chest);
    fields.Link("titleText", titleText);
    fields.Link("mainText", mainText);
    fields.Link("prize", prize);
    fields.Link("prizeText", prizeText);
    fields.Link("lostInfoText", lostInfoText);
    fields.Link("lights", lights);
    fields.Value("lostBanner", lostBanner);
    fields.Value("lostChest", lostChest);
    fields.Operation("OnCloseButtonPressed", _listener, &ILoyaltyEndMonthListener::OnCloseButtonPressed);
}

void LoyaltyEndMonthView::FillWinSection(LoyaltyType loyaltyType, const LoyaltyPrizeInfo& month) {
    const std::string chips = Util::NumberToString(month.Prize.Chips);
    mainText->SetText(Util::Localized("loyalty_end_month_won", engine::EnumName(loyaltyType), month.DateStart,
                                      month.DateEnd, Util::NumberToString(month.Prize.Bonus), chips));
    prizeText->SetText(chips);
}

void LoyaltyEndMonthView::FillLostSection(LoyaltyType loyaltyType, const LoyaltyPrizeInfo& month,
                                          LoyaltyPrize nextPrize) {
    banner->SetSprite(lostBanner);
    chest->SetSprite(lostChest);
    titleText->SetKey("loyalty_end_month_lost_title");
    mainText->SetText(Util::Localized("loyalty_end_month_lost", engine::EnumName(loyaltyType), month.DateStart,
                                      month.DateEnd, Util::NumberToString(month.Prize.Bonus)));
    prize->SetActive(false);
    lights->StopLights();
    lights->GetNode().SetActive(nextPrize.Chips > 0);    // else no next prize is known
    lostInfoText->GetNode().SetActive(true);
    lostInfoText->SetText(Util::Localized("loyalty_end_month_lost_info",
                                          Util::NumberToString(std::int64_t{nextPrize.Bonus} - month.Prize.Bonus),
                                          Util::NumberToString(nextPrize.Chips)));
}

}    // namespace Tessaro
