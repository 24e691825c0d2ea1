#include "social/leaderboards/LeaderboardCellView.h"

#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void LeaderboardCellView::Describe(engine::Fields& fields) {
    CellBaseView::Describe(fields);
    fields.Link("picture", picture);
    fields.Link("nameText", nameText);
    fields.Link("rankText", rankText);
    fields.Value("nameColor", nameColor);
    fields.Value("rankColor", rankColor);
    fields.Operation("OnPressed", this, &LeaderboardCellView::OnPressed);
}

void LeaderboardCellView::Fill(const LeaderboardPlayer& player, int index, engine::Ref<ILeaderboardView> owner) {
    _owner = owner;
    _userId = player.Uid;
    chipText->SetText(Util::ChipFormat(player.Chips));
    nameText->SetText(Util::NameFormat(player.Name));
    levelText->SetText(std::to_string(player.Level));
    rankText->SetText(std::to_string(player.Rank < 1 ? index + 1 : player.Rank) + ".");
    UpdateLoyaltyType(index, player.LoyaltyType(), player.IsLoyaltyVisible());
    const bool isPlain = chipText->GetColor() == DefaultTextColor;
    nameText->SetColor(isPlain ? nameColor : chipText->GetColor());
    rankText->SetColor(isPlain ? rankColor : chipText->GetColor());
    ShowPlayerPicture(*picture, player.Uid, player.Image);
}

void LeaderboardCellView::OnPressed() {
    if (_owner) _owner->OnPlayerButtonPressed(_userId);
}

}    // namespace Tessaro
