#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/ui/RemoteUiImage.h"
#include "social/friends/IFriendsView.h"

namespace Tessaro {

// Somebody who came by the player's invitation, with the button for the reward.
class InvitedUserCellEntry : public engine::Component {
public:
    void Fill(const InviteeUserModel& invitee, int index, engine::Ref<IFriendsListener> listener);
    void Describe(engine::Fields& fields) override;

private:
    void OnClaimPressed();

    engine::Ref<engine::Text> nameText;
    engine::Ref<RemoteUiImage> picture;
    engine::Ref<engine::Image> background;
    engine::SpritePtr evenBackground, oddBackground;
    InviteeUserModel _invitee;
    engine::Ref<IFriendsListener> _listener;
};

}    // namespace Tessaro
