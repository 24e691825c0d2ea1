#include "lobby/invitations/views/InvitatePlayerInfoView.h"

#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void InvitatePlayerInfoView::Describe(engine::Fields& fields) {
    fields.Link("nameText", nameText);
    fields.Link("chipText", chipText);
    fields.Link("profileImage", profileImage);
}

void InvitatePlayerInfoView::Fill(const InviteTablePlayer& player) {
    GetNode().SetActive(true);
    nameText->SetText(Util::NameFormat(player.Name));
    chipText->SetText(Util::ChipFormat(player.Chips));
    ShowPlayerPicture(*profileImage, player.Uid, player.HasImage() ? player.Image : "");
}

void InvitatePlayerInfoView::Reset() {
    profileImage->SetImageUrl("");
    GetNode().SetActive(false);
}

}    // namespace Tessaro
