#pragma once
#include "engine/ui/text.h"
#include "lobby/models/InviteTablePlayer.h"
#include "shell/ui/RemoteUiImage.h"

namespace Tessaro {

// Somebody who waits at the table that invites the player.
class InvitatePlayerInfoView : public engine::Component {
public:
    void Fill(const InviteTablePlayer& player);
    void Reset();    // hides it
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> nameText, chipText;
    engine::Ref<RemoteUiImage> profileImage;
};

}    // namespace Tessaro
