#include "social/achievements/AchievementItemCell.h"

#include "engine/motion/tween.h"
#include "engine/scene/fields.h"
#include "shell/utils/Util.h"
#include "social/models/CatalogueTexts.h"

namespace Tessaro {

constexpr float HalfFlipSeconds = 0.2f;

void AchievementItemCell::Describe(engine::Fields& fields) {
    fields.Link("title", title);
    fields.Link("description", description);
    fields.Link("rewardText", rewardText);
    fields.Link("statusText", statusText);
    fields.Link("icon", icon);
    fields.Link("rewardCavity", rewardCavity);
    fields.Link("frontFace", frontFace);
    fields.Link("reward", reward);
    fields.Link("checkMark", checkMark);
    fields.Link("button", button);
    fields.Value("defaultCard", defaultLook.card);
    fields.Value("defaultCavity", defaultLook.cavity);
    fields.Value("defaultStatusColor", defaultLook.statusColor);
    fields.Value("completedCard", completedLook.card);
    fields.Value("completedCavity", completedLook.cavity);
    fields.Value("completedStatusColor", completedLook.statusColor);
    fields.Operation("OnPressed", this, &AchievementItemCell::OnPressed);
}

void AchievementItemCell::SetAchievement(const Achievement& achievement, int amount, bool done,
                                         const engine::SpritePtr& sprite) {
    title->SetText(TitleOf(achievement));
    description->SetText(DescriptionOf(achievement));
    rewardText->SetText(Util::ChipFormat(achievement.Reward));
    statusText->SetText(std::to_string(done ? achievement.Limit : amount) + "/" + std::to_string(achievement.Limit));
    icon->SetSprite(sprite);
    icon->GetNode().SetActive(sprite != nullptr);

    const Look& look = done ? completedLook : defaultLook;
    button->ChangeSprites(look.card, look.card, look.card);
    rewardCavity->SetSprite(look.cavity);
    statusText->SetColor(look.statusColor);
    checkMark->SetActive(done);
    reward->SetActive(!done);
}

// Both tweens end with the node.
void AchievementItemCell::OnPressed() {
    engine::ScaleTo(GetNode(), {0, _localScale.y, _localScale.z}, HalfFlipSeconds)
        .OnDone([this] { TurnOver(); })
        .Start();
}

void AchievementItemCell::TurnOver() {
    ShowFace(!_isShowingFrontFace);
    engine::ScaleTo(GetNode(), _localScale, HalfFlipSeconds).Start();
}

void AchievementItemCell::ShowFace(bool isFront) {
    _isShowingFrontFace = isFront;
    frontFace->SetActive(isFront);
    description->GetNode().SetActive(!isFront);
}

// The cell is reused, maybe for another player.
void AchievementItemCell::OnDisabled() {
    engine::KillTweens(GetNode());
    GetNode().SetLocalScale(_localScale);
    ShowFace(/*isFront=*/true);
}

}    // namespace Tessaro
