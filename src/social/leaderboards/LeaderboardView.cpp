#include "social/leaderboards/LeaderboardView.h"

#include "engine/scene/fields.h"
#include "social/leaderboards/LeaderboardCellView.h"

namespace Tessaro {

static constexpr float BottomArrowMenu = 145, BottomArrowLobby = 245;
static constexpr float TopPlayerSizeMenu = 42 / 1.5f, TopPlayerSizeLobby = 35 / 1.5f;    // from pixels of the art

void LeaderboardView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("topPlayersButton", topPlayersButton);
    fields.Link("dailyTopPlayersButton", dailyTopPlayersButton);
    fields.Link("topPlayersText", topPlayersText);
    fields.Link("list", list);
    fields.Link("arrow", arrow);
    fields.Link("loading", loading);
    fields.Link("empty", empty);
    fields.Operation("OnTopPlayersPressed", this, &LeaderboardView::OnTopPlayersPressed);
    fields.Operation("OnDailyTopPlayersPressed", this, &LeaderboardView::OnDailyTopPlayersPressed);
}

void LeaderboardView::SetContext(bool isInLobby) {
    dailyTopPlayersButton->GetNode().SetActive(isInLobby);
    arrow->SetAnchoredPosition({isInLobby ? BottomArrowLobby : BottomArrowMenu, arrow->AnchoredPosition().y});
    topPlayersText->SetFontSize(isInLobby ? TopPlayerSizeLobby : TopPlayerSizeMenu);
    OpenTab(LeaderboardType::Top25);
}

void LeaderboardView::OpenTab(LeaderboardType type) {
    topPlayersButton->SetSelected(type == LeaderboardType::Top25);
    dailyTopPlayersButton->SetSelected(type == LeaderboardType::Daily);
    list->Stop();    // or the new tab's rows glide on
    list->SetItems(0);
    empty->SetActive(false);
    loading->SetActive(true);
    if (_listener) _listener->OnLeaderBoardSectionPressed(type);
}

void LeaderboardView::FillView(const std::vector<LeaderboardPlayer>& players) {
    StopLoading();
    _players = players;
    empty->SetActive(players.empty());
    list->SetCalls(
        [this](engine::Node& row, int item) { row.Get<LeaderboardCellView>()->Fill(_players.at(item), item, this); });
    list->SetItems(static_cast<int>(players.size()));
}

void LeaderboardView::OnPlayerButtonPressed(std::int64_t uid) {
    loading->SetActive(true);
    if (_listener) _listener->OnPlayerDetailButtonPressed(uid);
}

}    // namespace Tessaro
