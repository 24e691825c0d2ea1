#pragma once
#include "engine/ui/list_view.h"
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "shell/ui/UiTabButton.h"
#include "social/leaderboards/ILeaderboard.h"

namespace Tessaro {

class LeaderboardView : public BaseView, public ILeaderboardView {
public:
    void SetContext(bool isInLobby) override;
    void FillView(const std::vector<LeaderboardPlayer>& players) override;
    void OnPlayerButtonPressed(std::int64_t uid) override;
    void StopLoading() override { loading->SetActive(false); }
    void Describe(engine::Fields& fields) override;

private:
    void OnTopPlayersPressed() { OpenTab(LeaderboardType::Top25); }
    void OnDailyTopPlayersPressed() { OpenTab(LeaderboardType::Daily); }
    void OpenTab(LeaderboardType type);

    engine::Ref<UiTabButton> topPlayersButton, dailyTopPlayersButton;
    engine::Ref<engine::Text> topPlayersText;
    engine::Ref<engine::ListView> list;
    engine::Ref<engine::Rectangle> arrow;    // points at the button that opened the panel
    engine::Ref<engine::Node> loading, empty;
    std::vector<LeaderboardPlayer> _players;
};

}    // namespace Tessaro
