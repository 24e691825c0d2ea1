#include "social/loyalty/views/LoyaltyWelcomeView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void LoyaltyWelcomeView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("cardsArea", cardsArea);
    fields.Link("tierIcon", tierIcon);
    fields.Operation("OnMoreInfoButtonPressed", this, &LoyaltyWelcomeView::OnMoreInfoButtonPressed);
    fields.Operation("OnBackButtonPressed", this, &LoyaltyWelcomeView::OnBackButtonPressed);
}

void LoyaltyWelcomeView::SetUserData(const LoyaltyMember& member) {
    cardsArea->FillUserData(member);
    tierIcon->SetLoyaltyType(member.Type, true);
}

void LoyaltyWelcomeView::OnMoreInfoButtonPressed() {
    if (_listener) _listener->OnMoreInfoButtonPressed();
}

void LoyaltyWelcomeView::OnBackButtonPressed() {
    if (_listener) _listener->OnBackButtonPressed();
}

}    // namespace Tessaro
