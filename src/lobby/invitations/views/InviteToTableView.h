#pragma once
#include "engine/ui/scroll_area.h"
#include "lobby/invitations/IInviteToTableView.h"
#include "lobby/invitations/views/InvitePlayerCellView.h"
#include "shell/screens/BaseView.h"
#include "shell/ui/NewRows.h"
#include "shell/ui/UiTabButton.h"

namespace Tessaro {

class InviteToTableView : public BaseView, public IInviteToTableView {
public:
    void Initialize() override { OnRoomTab(); }
    void FillView(const std::vector<InviteTablePlayer>& players) override { _newPlayers.Set(players); }
    void OnLateUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

private:
    struct Cell {
        engine::Ref<InvitePlayerCellView> view;
        engine::Subscription onInvited;
    };

    void OnRoomTab() { SelectTab(InviteTableType::Room); }
    void OnFriendsTab() { SelectTab(InviteTableType::Friends); }
    void SelectTab(InviteTableType tab);
    void AddCell();

    engine::Ref<UiTabButton> roomTab, friendsTab;
    engine::Ref<engine::ScrollArea> scrollArea;
    engine::Ref<engine::Node> cellTemplate, emptyNote;
    std::vector<Cell> _cells;
    NewRows<std::vector<InviteTablePlayer>> _newPlayers;
};

}    // namespace Tessaro
