#include "lobby/invitations/views/InviteFromTableView.h"

#include "engine/scene/fields.h"
#include "shell/ui/ButtonBase.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void InviteFromTableView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("gameCostText", gameCostText);
    fields.Link("jackpotText", jackpotText);
    fields.Link("playerTypeText", playerTypeText);
    fields.Link("playerTypeIcon", playerTypeIcon);
    fields.Value("singlesIcon", singlesIcon);
    fields.Value("pairsIcon", pairsIcon);
    fields.Links("playerViews", playerViews);
    fields.Value("playerWidth", playerWidth);
    fields.Value("playerWidthWhenFull", playerWidthWhenFull);
    fields.Operation("OnAccept", _listener, &IInviteFromTableListener::OnAcceptPressed);
    fields.Operation("OnClose", _listener, &IInviteFromTableListener::OnClosePressed);
}

void InviteFromTableView::FillView(const InviteFromTableModel& model) {
    gameCostText->SetText(Util::ChipFormat(model.GameCost));
    jackpotText->SetText(Util::ChipFormat(model.Jackpot));
    playerTypeText->SetKey(model.IsPairs ? "pairs_capital" : "singles_capital");
    playerTypeIcon->SetSprite(model.IsPairs ? pairsIcon : singlesIcon);
    const bool isFull = model.WaitingPlayers.size() >= playerViews.size();
    for (std::size_t i = 0; i < playerViews.size(); ++i) {
        engine::Rectangle::Of(playerViews[i]->GetNode()).SetWidth(isFull ? playerWidthWhenFull : playerWidth);
        if (i < model.WaitingPlayers.size()) playerViews[i]->Fill(model.WaitingPlayers[i]);
        else playerViews[i]->Reset();
    }
    GiveTimeToLook(GetNode());
}

}    // namespace Tessaro
