#pragma once
#include "engine/scene/routine.h"
#include "social/leaderboards/Top100LeaderboardView.h"

namespace Tessaro {

// This week's boards, and the time until it ends.
class Top100CurrentView : public engine::Component {
public:
    void Fill(const WeeklyBoards& week, const std::string& myUserId);    // only while it is shown
    void Describe(engine::Fields& fields) override;

private:
    engine::Routine CountDown(std::int64_t expireTime);

    engine::Ref<Top100Boards> boards;
    engine::Ref<engine::Node> remainingTime;
    engine::Ref<engine::Text> remainingTimeText;
};

}    // namespace Tessaro
