#pragma once
#include "shell/screens/CellBaseView.h"
#include "shell/ui/RemoteImage.h"
#include "social/leaderboards/ILeaderboard.h"

namespace Tessaro {

class LeaderboardCellView : public CellBaseView {
public:
    void Fill(const LeaderboardPlayer& player, int index, engine::Ref<ILeaderboardView> owner);
    void Describe(engine::Fields& fields) override;

private:
    void OnPressed();

    engine::Ref<RemoteImage> picture;
    engine::Ref<engine::Text> nameText, rankText;
    engine::Color nameColor, rankColor;    // on a plain row; a tier's row is light, and all its texts are dark
    engine::Ref<ILeaderboardView> _owner;
    std::int64_t _userId = 0;
};

}    // namespace Tessaro
