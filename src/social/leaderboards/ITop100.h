#pragma once
#include <string>

#include "shell/screens/IListenedView.h"
#include "social/models/Top100Model.h"

namespace Tessaro {

enum class Top100LeaderboardType { Tournament = 0, Safe = 1, Chip = 2 };

struct ITop100Listener {
    static constexpr int CurrentWeekTab = 0, PrevWeekTab = 1, RulesTab = 2;
    virtual ~ITop100Listener() = default;
    virtual void OnTabSelected(int index) = 0;
    virtual void OnClosed() = 0;
};

struct ITop100View : IListenedView<ITop100Listener> {
    virtual void OpenCurrentWeekTab(const WeeklyBoards& boards, const std::string& myUserId) = 0;
    virtual void OpenPrevWeekTab(const WeeklyBoards& boards, const std::string& myUserId) = 0;
    virtual void OpenRulesTab() = 0;
    virtual void SelectTab(int index) = 0;    // shows the tab's last boards until the new ones come
};

struct ITop100LeaderboardWinnersListener {
    virtual ~ITop100LeaderboardWinnersListener() = default;
    virtual void OnClosed() = 0;
};

struct ITop100LeaderboardWinnersView : IListenedView<ITop100LeaderboardWinnersListener> {
    virtual void Fill(const WeeklyBoards& boards, const std::string& myUserId) = 0;
};

}    // namespace Tessaro
