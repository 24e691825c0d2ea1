#include "lobby/home/views/TournamentRoomCard.h"

#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void TournamentRoomCard::Describe(engine::Fields& fields) {
    RoomCard::Describe(fields);
    fields.Link("buttonText", buttonText);
    fields.Link("goldTournamentPrizeText", goldTournamentPrizeText);
    fields.Link("prizeLabel", prizeLabel);
    fields.Link("clockIcon", clockIcon);
}

void TournamentRoomCard::Initialize() {
    if (auto* item = Item<MenuItem>())
        _onActiveChanged =
            item->IsActive.Subscribe([this](bool active) { SetAnimationsState(active); }, /*forceSync=*/true);
}

void TournamentRoomCard::SetAnimationsState(bool active) {
    for (engine::Animator* animator : GetNode().GetAllInChildren<engine::Animator>()) {
        animator->Rebind();
        animator->Advance(0);
        animator->SetEnabled(active);
    }
}

void TournamentRoomCard::UpdateChildContent() {
    const auto* item = Item<TournamentMenuItem>();
    if (!item) return;
    const bool isActive = item->IsActive.Value();
    buttonText->SetKey(!isActive                        ? "tournament_inactive_card"
                       : item->IsPrizeWaiting           ? "tournament_claim"
                       : item->IsPlayerActiveTournament ? "tournament_card_continue"
                                                        : "tournament_card_start");
    clockIcon->SetActive(isActive && !item->IsPrizeWaiting);
    prizeLabel->SetActive(isActive && item->GoldTournamentPrize != 0);
    goldTournamentPrizeText->SetText(Util::Localized(
        "tournament_prize",
        Util::ChipFormat(item->GoldTournamentPrize, /*showDollarSign=*/false, /*showFullNumber=*/true)));
}

}    // namespace Tessaro
