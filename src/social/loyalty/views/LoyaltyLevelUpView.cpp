#include "social/loyalty/views/LoyaltyLevelUpView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void LoyaltyLevelUpView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("card", card);
    fields.Link("banner", banner);
    fields.Link("tierIcon", tierIcon);
    fields.Link("infoText", infoText);
    fields.Operation("OnCloseButtonPressed", _listener, &ILoyaltyLevelUpListener::OnCloseButtonPressed);
    fields.Operation("OnDetailButtonPressed", _listener, &ILoyaltyLevelUpListener::OnDetailButtonPressed);
}

void LoyaltyLevelUpView::FillView(const LoyaltyMember& member) {
    card->Wear(member);
    banner->SetLoyaltyType(member.Type);
    tierIcon->SetLoyaltyType(member.Type);
    infoText->SetText(Util::Localized("loyalty_level_up_info", engine::EnumName(member.Type)));
}

}    // namespace Tessaro
