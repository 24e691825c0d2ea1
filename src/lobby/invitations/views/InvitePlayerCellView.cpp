#include "lobby/invitations/views/InvitePlayerCellView.h"

#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void InvitePlayerCellView::Describe(engine::Fields& fields) {
    CellBaseView::Describe(fields);
    fields.Link("nameText", nameText);
    fields.Link("profileImage", profileImage);
    fields.Link("inviteButton", inviteButton);
    fields.Link("inviteText", inviteText);
    fields.Link("inviteIcon", inviteIcon);
    fields.Link("invitedIcon", invitedIcon);
    fields.Value("nameColor", nameColor);
    fields.Operation("OnInvite", this, &InvitePlayerCellView::OnInvite);
}

void InvitePlayerCellView::Fill(const InviteTablePlayer& player, int index) {
    if (_uid && _uid != player.Uid) inviteButton->GiveTimeToLook();
    _uid = player.Uid;
    chipText->SetText(Util::ChipFormat(player.Chips));
    nameText->SetText(Util::NameFormat(player.Name));
    levelText->SetText(std::to_string(player.Level));
    ShowInvited(player.IsInvited);
    UpdateLoyaltyType(index, player.LoyaltyType, player.IsLoyaltyVisible);
    nameText->SetColor(chipText->GetColor() == DefaultTextColor ? nameColor : chipText->GetColor());
    ShowPlayerPicture(*profileImage, player.Uid, player.HasImage() ? player.Image : "");
}

void InvitePlayerCellView::OnInvite() {
    ShowInvited(true);
    OnInvited.Raise(_uid);
}

void InvitePlayerCellView::ShowInvited(bool isInvited) {
    inviteButton->SetInteractable(!isInvited);
    inviteText->SetKey(isInvited ? "menu_invited" : "menu_invite");
    inviteIcon->SetActive(!isInvited);
    invitedIcon->SetActive(isInvited);
}

}    // namespace Tessaro
