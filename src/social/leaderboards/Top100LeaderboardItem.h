#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/ui/RemoteImage.h"
#include "social/leaderboards/ITop100.h"

namespace Tessaro {

// A row of a weekly board.
class Top100LeaderboardItem : public engine::Component {
public:
    void Fill(Top100LeaderboardType type, const LeaderboardItemModel& row, bool isMine);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<RemoteImage> picture;
    engine::Ref<engine::Image> background, frame;
    engine::Ref<engine::Text> nameText, scoreText, rankText;
    std::vector<engine::SpritePtr> frameSprites;    // the best first
    engine::Color backgroundColor, ownBackgroundColor, scoreColor, ownScoreColor;
};

}    // namespace Tessaro
