#include "social/friends/InvitedUserCellEntry.h"

#include <cstdlib>

#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void InvitedUserCellEntry::Describe(engine::Fields& fields) {
    fields.Link("nameText", nameText);
    fields.Link("picture", picture);
    fields.Link("background", background);
    fields.Value("evenBackground", evenBackground);
    fields.Value("oddBackground", oddBackground);
    fields.Operation("OnClaimPressed", this, &InvitedUserCellEntry::OnClaimPressed);
}

void InvitedUserCellEntry::Fill(const InviteeUserModel& invitee, int index, engine::Ref<IFriendsListener> listener) {
    _invitee = invitee;
    _listener = std::move(listener);
    nameText->SetText(Util::NameFormat(invitee.Name));
    background->SetSprite(index % 2 ? oddBackground : evenBackground);
    ShowPlayerPicture(*picture, std::strtoll(invitee.Uid.c_str(), nullptr, 10), invitee.ProfileImageUrl);
}

void InvitedUserCellEntry::OnClaimPressed() {
    if (_listener) _listener->OnClaimPressed(_invitee);
}

}    // namespace Tessaro
