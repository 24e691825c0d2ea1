#pragma once
#include "shell/screens/BaseView.h"
#include "social/leaderboards/Top100LeaderboardView.h"

namespace Tessaro {

class Top100LeaderboardWinnersView : public BaseView, public ITop100LeaderboardWinnersView {
public:
    void SetListener(engine::Ref<ITop100LeaderboardWinnersListener> listener) override { _listener = listener; }
    void Fill(const WeeklyBoards& week, const std::string& myUserId) override { boards->Fill(week, myUserId); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<Top100Boards> boards;
    engine::Ref<ITop100LeaderboardWinnersListener> _listener;
};

}    // namespace Tessaro
