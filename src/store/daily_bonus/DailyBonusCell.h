#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/motion/animator.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

enum class CellState { Collected = 0, ReadyToCollect = 1, NotAvailable = 2 };

// One day of the daily bonus.
class DailyBonusCell : public engine::Component {
public:
    void Fill(int cellDay, int currentDay, std::optional<std::int64_t> reward);    // none: unknown
    void InitAnimations(engine::Ref<DailyBonusCell> prevCell);    // begins when the previous cell's have ended
    void CompleteClaimed();
    bool IsAnimationCompleted() const { return _isAnimationCompleted; }
    void Describe(engine::Fields& fields) override;

private:
    engine::Routine AnimateAfter(engine::Ref<DailyBonusCell> prevCell);
    void Animate();
    void OnAnimationCompleted() { _isAnimationCompleted = true; }

    engine::Ref<engine::Text> dayText, rewardText;
    engine::Ref<engine::Node> tickObject, glowObject;
    engine::Ref<engine::Image> chipImage, bgImage;
    std::vector<engine::SpritePtr> chipIconSprites;
    engine::SpritePtr collectedBg, notCollectedBg, readyToCollectedBg;
    engine::Ref<engine::Animator> animator;
    engine::Ref<UiButton> button;
    CellState _cellState = CellState::NotAvailable;
    bool _isAnimationCompleted = false;
};

}    // namespace Tessaro
