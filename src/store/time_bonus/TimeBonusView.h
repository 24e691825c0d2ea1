#pragma once
#include <vector>

#include "engine/motion/tween.h"
#include "engine/render/particle_effect.h"
#include "engine/scene/node.h"
#include "engine/ui/rectangle.h"
#include "shell/screens/BaseView.h"
#include "store/time_bonus/ITimeBonus.h"
#include "store/time_bonus/TimeBonusItemView.h"

namespace Tessaro {

// The chest with its time. A tap claims it when it is open, and else shows or hides the list of all stages.
class TimeBonusView : public BaseView, public ITimeBonusView {
public:
    void Initialize(std::shared_ptr<TimeBonusModel> model, engine::Vec3 endPosition,
                    engine::Ref<ITimeBonusListener> listener) override;
    void OpenChest() override;
    void Tick(int remainingSeconds) override;
    void PassNextPhase(std::int64_t prize, int nextStage) override;
    void OnClick();
    bool CloseList() override;

    void Describe(engine::Fields& fields) override;

private:
    void PrepareTimeBonusItems(int stage);
    void SetOpen(bool isOpen);
    void ShowTime(std::int64_t remainingSeconds);
    void FlyChips();
    void OnFlightEnded();

    engine::SpritePtr openedChestIcon, closedChestIcon;
    engine::Ref<engine::Text> chestRemainingTime;
    engine::Ref<engine::Image> chestRemainingLine, mainChestIcon;
    engine::Ref<engine::Node> chestListArea;
    std::vector<engine::Ref<TimeBonusItemView>> timeBonusItemList;    // one for each stage
    engine::Ref<engine::Rectangle> chestRect;
    engine::Vec2 openedChestSize, closedChestSize;
    engine::Ref<engine::Node> invitation;    // there while the chest is open
    engine::Ref<engine::ParticleEffect> particleObject, childParticleObject;

    int _currentTotalTime = 0;
    engine::Ref<ITimeBonusListener> _timeBonusListener;
    bool _canClaim = false;
    std::shared_ptr<TimeBonusModel> _timeBonusModel;
    engine::Vec3 _endPosition;
    engine::OwnedTween _flight;
};

}    // namespace Tessaro
