#pragma once
#include "shell/screens/BaseView.h"
#include "social/leaderboards/Top100LeaderboardView.h"

namespace Tessaro {

class Top100LeaderboardWinnersView : public BaseView, public ITop100LeaderboardWinnersView {
public:
    void Fill(const WeeklyBoards& week, const std::string& myUserId) override { boards->Fill(week, myUserId); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<Top100Boards> boards;
};

}    // namespace Tessaro
