/*
 * Offers more hearts for a price, as one or two items with a countdown. Each offer is both shown
 * and remembered, so that a press can tell the listener which one was chosen. The countdown only
 * displays; its owner sends each new value.
 */
#include "social/tournament/views/TournamentOfferView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

static void FillOfferItem(TournamentOfferItem& item, const TournamentOfferModel& offer) {
    item.Fill(offer.PaymentType == PaymentType::Diamond, offer.Price, offer.LifeCount);
}

void TournamentOfferView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("singleItem", singleItem);
    fields.Link("multipleItem", multipleItem);
    fields.Link("itemsLayout", itemsLayout);
    fields.Link("timerSlider", timerSlider);
    fields.Link("timerText", timerText);
    // The two purchases go through this view, which adds the offer. Cancelling has nothing to add
    // and goes straight to the listener.
    fields.Operation("OnSingleOfferPressed", this, &TournamentOfferView::OnSingleOfferPressed);
    fields.Operation("OnMultipleOfferPressed", this, &TournamentOfferView::OnMultipleOfferPressed);
    fields.Operation("OnCancelButtonPressed", _listener, &ITournamentOfferListener::OnCancelButtonPressed);
}

void TournamentOfferView::SetTimer(int startCount) {
    // The range ends at the starting count, so the slider begins full: from 60, a remaining 15
    // stands at a quarter.
    timerSlider->SetRange(0, static_cast<float>(startCount));
    UpdateTimer(startCount);
}

void TournamentOfferView::UpdateTimer(std::int64_t remaining) {
    timerSlider->SetValue(static_cast<float>(remaining));
    timerText->SetText(Util::FormatDate(remaining));
}

void TournamentOfferView::SetSingleOffer(const TournamentOfferModel& offer) {
    // A copy, so the offer given need not outlive the call.
    _singleOffer = offer;
    FillOfferItem(*singleItem, offer);
}

void TournamentOfferView::SetMultipleOffer(const TournamentOfferModel& offer) {
    _multipleOffer = offer;
    FillOfferItem(*multipleItem, offer);
}

void TournamentOfferView::HideMultipleOffer() {
    constexpr float sideMargin = 125;
    // Read, changed and written back, so that the top and bottom margins stay as they were.
    engine::Margins margins = itemsLayout->GetMargins();
    margins.left = margins.right = sideMargin;
    itemsLayout->SetMargins(margins);
    // Hides the item and leaves its stored offer alone. SetMultipleOffer does not show it again.
    multipleItem->GetNode().SetActive(false);
}

void TournamentOfferView::OnSingleOfferPressed() {
    // Without a listener the press does nothing.
    if (_listener) _listener->OnPurchaseOfferPressed(_singleOffer);
}

void TournamentOfferView::OnMultipleOfferPressed() {
    if (_listener) _listener->OnPurchaseOfferPressed(_multipleOffer);
}

}    // namespace Tessaro
