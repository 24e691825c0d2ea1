#include "social/loyalty/views/LoyaltyWelcomeView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void LoyaltyWelcomeView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("cardsArea", cardsArea);
    fields.Link("tierIcon", tierIcon);
    fields.Operation("OnMoreInfoButtonPressed", _listener, &ILoyaltyWelcomeListener::OnMoreInfoButtonPressed);
    fields.Operation("OnBackButtonPressed", _listener, &ILoyaltyWelcomeListener::OnBackButtonPressed);
}

void LoyaltyWelcomeView::SetUserData(const LoyaltyMember& member) {
    cardsArea->FillUserData(member);
    tierIcon->SetLoyaltyType(member.Type);
}

}    // namespace Tessaro
