#pragma once
#include <vector>

#include "engine/ui/text.h"
#include "store/animations/CoinParticleAnimation.h"
#include "store/animations/ICoinPurchaseAnimation.h"
#include "store/animations/RandomPathDrawer.h"

namespace Tessaro {

// Coins fly to the target, then the amount does. The node is active only meanwhile; its Animator, in the view file,
// releases the coins and calls OnAnimationEnd.
class CoinPurchaseAnimation : public engine::Component, public ICoinPurchaseAnimation {
public:
    void SetAmount(std::int64_t amount) override;
    void SetTargetPosition(float x, float y) override;
    void SetTextTargetPosition(float x, float y) override;
    void StartAnimation() override;
    void OnAnimationEnd();

    void OnDestroyed() override { OnAnimationCompleted.Clear(); }
    void Describe(engine::Fields& fields) override;

private:
    void OnTextTweenCompleted();

    std::vector<engine::Ref<CoinParticleAnimation>> coinParticle;
    engine::Ref<engine::Text> amountText;
    engine::Ref<engine::Node> coinExplosion, startPosition;
    float duration = 0.9f;
    RandomPathDrawerSettings pathSettings;

    engine::Vec2 _targetPosition, _textTargetPosition;
    engine::Vec2 _textInitialPosition, _textInitialScale;
    std::int64_t _amount = 0;
    bool _isTextTargetDifferent = false;
    engine::OwnedTween _textTween;
};

}    // namespace Tessaro
