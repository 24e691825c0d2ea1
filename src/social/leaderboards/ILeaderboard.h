#pragma once
#include "shell/screens/IListenedView.h"
#include "social/models/LeaderboardCategories.h"

namespace Tessaro {

struct ILeaderboardListener {
    virtual ~ILeaderboardListener() = default;
    virtual void OnLeaderBoardSectionPressed(LeaderboardType type) = 0;
    virtual void OnPlayerDetailButtonPressed(std::int64_t uid) = 0;
};

struct ILeaderboardView : IListenedView<ILeaderboardListener> {
    virtual void SetContext(bool isInLobby) = 0;    // and asks for the top 25
    virtual void FillView(const std::vector<LeaderboardPlayer>& players) = 0;
    virtual void OnPlayerButtonPressed(std::int64_t uid) = 0;
    virtual void StopLoading() = 0;
};

}    // namespace Tessaro
