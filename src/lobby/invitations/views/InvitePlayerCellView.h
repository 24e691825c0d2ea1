#pragma once
#include "engine/ui/text.h"
#include "lobby/models/InviteTablePlayer.h"
#include "shell/screens/CellBaseView.h"
#include "shell/ui/RemoteUiImage.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

// A row of the players who can be asked to the table.
class InvitePlayerCellView : public CellBaseView {
public:
    engine::Event<std::int64_t> OnInvited;    // with the player's id

    void Fill(const InviteTablePlayer& player, int index);
    void OnDisabled() override { _uid = 0; }
    void Describe(engine::Fields& fields) override;

private:
    void OnInvite();
    void ShowInvited(bool isInvited);

    engine::Ref<engine::Text> nameText;
    engine::Ref<RemoteUiImage> profileImage;
    engine::Ref<UiButton> inviteButton;
    engine::Ref<engine::Text> inviteText;
    engine::Ref<engine::Node> inviteIcon, invitedIcon;
    engine::Color nameColor;    // on a dark row
    std::int64_t _uid = 0;      // of whoever is shown
};

}    // namespace Tessaro
