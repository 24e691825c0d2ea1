#pragma once
#include "engine/scene/node.h"
#include "engine/ui/image.h"
#include "lobby/invitations/IInviteFromTableView.h"
#include "lobby/invitations/views/InvitatePlayerInfoView.h"
#include "shell/screens/BaseView.h"
#include "shell/screens/ILoosePopup.h"

namespace Tessaro {

// An invitation: the table's terms, and who waits there.
class InviteFromTableView : public BaseView, public IInviteFromTableView, public ILoosePopup {
public:
    void FillView(const InviteFromTableModel& model) override;

    void OnEnabled() override { GetNode().MoveLast(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> gameCostText, jackpotText, playerTypeText;
    engine::Ref<engine::Image> playerTypeIcon;
    engine::SpritePtr singlesIcon, pairsIcon;
    std::vector<engine::Ref<InvitatePlayerInfoView>> playerViews;
    float playerWidth = 0, playerWidthWhenFull = 0;
};

}    // namespace Tessaro
