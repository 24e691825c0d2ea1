#include "lobby/invitations/views/InviteToTableView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void InviteToTableView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("roomTab", roomTab);
    fields.Link("friendsTab", friendsTab);
    fields.Link("scrollArea", scrollArea);
    fields.Link("cellTemplate", cellTemplate);
    fields.Link("emptyNote", emptyNote);
    fields.Operation("OnRoomTab", this, &InviteToTableView::OnRoomTab);
    fields.Operation("OnFriendsTab", this, &InviteToTableView::OnFriendsTab);
    fields.Operation("OnClose", _listener, &IInviteToTableListener::OnClosePressed);
}

void InviteToTableView::SelectTab(InviteTableType tab) {
    for (const Cell& cell : _cells) cell.view->GetNode().SetActive(false);    // until the new tab's players come
    if (_listener) _listener->OnTabChanged(tab);
    roomTab->SetSelected(tab == InviteTableType::Room);
    friendsTab->SetSelected(tab == InviteTableType::Friends);
    scrollArea->Stop();
    scrollArea->SetVerticalPosition(1);
}

void InviteToTableView::OnLateUpdate(float) {
    const auto newPlayers = _newPlayers.Take();
    if (!newPlayers) return;
    const std::vector<InviteTablePlayer>& players = *newPlayers;
    while (_cells.size() < players.size()) AddCell();
    for (std::size_t i = 0; i < _cells.size(); ++i) {
        _cells[i].view->GetNode().SetActive(i < players.size());
        if (i < players.size()) _cells[i].view->Fill(players[i], static_cast<int>(i));
    }
    emptyNote->SetActive(players.empty());
}

void InviteToTableView::AddCell() {
    auto* view = cellTemplate->Copy(&scrollArea->Content()->GetNode())->Get<InvitePlayerCellView>();
    const auto onInvited = [this](std::int64_t uid) {
        if (_listener) _listener->OnInvitePressed(uid);
    };
    _cells.push_back({view, view->OnInvited.Subscribe(onInvited)});
}

}    // namespace Tessaro
