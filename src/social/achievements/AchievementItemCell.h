#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/ui/UiButton.h"
#include "social/models/Achievement.h"

namespace Tessaro {

// One achievement as a card. A press turns it over, to what it asks for.
class AchievementItemCell : public engine::Component {
public:
    void SetAchievement(const Achievement& achievement, int amount, bool done, const engine::SpritePtr& sprite);

    void OnCreated() override { _localScale = GetNode().LocalScale(); }
    void OnDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    struct Look {
        engine::SpritePtr card, cavity;
        engine::Color statusColor;
    };
    void OnPressed();
    void TurnOver();
    void ShowFace(bool isFront);

    engine::Ref<engine::Text> title, description, rewardText, statusText;
    engine::Ref<engine::Image> icon, rewardCavity;
    engine::Ref<engine::Node> frontFace, reward, checkMark;
    engine::Ref<UiButton> button;
    Look defaultLook, completedLook;
    engine::Vec3 _localScale;
    bool _isShowingFrontFace = true;
};

}    // namespace Tessaro
