#include "social/leaderboards/Top100LeaderboardItem.h"

#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/TextIcons.h"
#include "shell/utils/Util.h"

namespace Tessaro {

static constexpr int LastRankOfFrame[] = {3, 100, 1000, 3000};

static std::string ScoreText(Top100LeaderboardType type, std::int64_t score) {
    const bool isChips = type == Top100LeaderboardType::Chip;
    const int icon = isChips                               ? TextIcons::LeaderboardChip
                     : type == Top100LeaderboardType::Safe ? TextIcons::Pot
                                                           : TextIcons::Trophy;
    return engine::Format("<size=30><sprite=\"icons\" index={0}></size><space=5>{1}", icon,
                          isChips ? Util::ChipFormat(score) : std::to_string(score));
}

void Top100LeaderboardItem::Describe(engine::Fields& fields) {
    fields.Link("picture", picture);
    fields.Link("background", background);
    fields.Link("frame", frame);
    fields.Link("nameText", nameText);
    fields.Link("scoreText", scoreText);
    fields.Link("rankText", rankText);
    fields.Value("frameSprites", frameSprites);
    fields.Value("backgroundColor", backgroundColor);
    fields.Value("ownBackgroundColor", ownBackgroundColor);
    fields.Value("scoreColor", scoreColor);
    fields.Value("ownScoreColor", ownScoreColor);
}

void Top100LeaderboardItem::Fill(Top100LeaderboardType type, const LeaderboardItemModel& row, bool isMine) {
    nameText->SetText(row.Name);
    rankText->SetText(std::to_string(row.Rank));
    frame->SetSprite(frameSprites.at(std::ranges::lower_bound(LastRankOfFrame, row.Rank) - LastRankOfFrame));
    scoreText->SetText(ScoreText(type, row.Score));
    scoreText->SetColor(isMine ? ownScoreColor : scoreColor);
    background->SetColor(isMine ? ownBackgroundColor : backgroundColor);
    ShowPlayerPicture(*picture, row.UserId, row.ProfileUrl);
}

}    // namespace Tessaro
