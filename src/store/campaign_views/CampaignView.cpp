#include "store/campaign_views/CampaignView.h"

#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void CampaignView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("hourText", hourText, engine::Need::Optional);
    fields.Link("minText", minText, engine::Need::Optional);
    fields.Link("secondText", secondText, engine::Need::Optional);
    fields.Link("title", title, engine::Need::Optional);
    fields.Value("titleTr", titleTr, engine::Need::Optional);
    fields.Value("titleEn", titleEn, engine::Need::Optional);
    fields.Operation("OnClosePressed", _controller, &ICampaignController::OnCloseButtonPressed);
}

void CampaignView::SetRemainingTime(std::int64_t seconds) {
    if (!hourText || !minText || !secondText) return;
    constexpr std::int64_t secondsOfHour = 3600;
    const auto [hourOfDay, minute, second] = Util::FormatDateArray(seconds);
    hourText->SetText(engine::Format("{0:D2}", seconds / secondsOfHour));    // an offer may run for days
    minText->SetText(minute);
    secondText->SetText(second);
}

void CampaignView::SetLanguage(const std::string& langCode) {
    if (title) title->SetSprite(langCode == "tr" ? titleTr : titleEn);
}

void CampaignView::Purchase(std::shared_ptr<ProductItem> product) {
    if (_controller && product) _controller->OnPurchaseButtonPressed(product);
}

}    // namespace Tessaro
