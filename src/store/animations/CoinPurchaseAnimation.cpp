/*
 * Flies coins to a target and then sends the amount after them. The caller sets the amount, the
 * target and perhaps another target for the text, and then starts. OnAnimationEnd launches the
 * text; OnTextTweenCompleted puts it back, hides the node and raises OnAnimationCompleted.
 */
#include "store/animations/CoinPurchaseAnimation.h"

#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"

namespace Tessaro {

using engine::Vec2;

void CoinPurchaseAnimation::Describe(engine::Fields& fields) {
    fields.Links("coinParticle", coinParticle);
    fields.Link("amountText", amountText);
    fields.Link("coinExplosion", coinExplosion);
    fields.Link("startPosition", startPosition);
    fields.Value("duration", duration, engine::Need::Optional);
    fields.Record("pathSettings", pathSettings, engine::Need::Optional);
    fields.Operation("OnAnimationEnd", this, &CoinPurchaseAnimation::OnAnimationEnd);
}

void CoinPurchaseAnimation::SetAmount(std::int64_t amount) {
    // Ending the running flight also clears both targets, so SetAmount has to come before the
    // target setters.
    if (GetNode().IsActive()) OnTextTweenCompleted();    // the last credit arrives at once when the next one comes
    _amount = amount;
    amountText->SetText("+" + Util::NumberToString(amount));
}

void CoinPurchaseAnimation::SetTargetPosition(float x, float y) {
    const engine::Node& text = amountText->GetNode();
    // The text must be at rest here, because this place and scale are what OnTextTweenCompleted
    // restores. A place read in mid-flight would become its new home.
    _textInitialPosition = text.Position().XY();
    _textInitialScale = text.LocalScale().XY();
    _targetPosition = {x, y};
    // Computed once, so the coins share the same path, pace and duration.
    const auto paths =
        RandomPathDrawer(pathSettings.MaxCurve(), startPosition->Position().XY(), _targetPosition).GetPaths();
    coinExplosion->SetPosition({x, y, 0});
    for (const auto& coin : coinParticle)
        coin->SetParticle(paths, duration, pathSettings.EaseType(), pathSettings.Path());
}

void CoinPurchaseAnimation::SetTextTargetPosition(float x, float y) {
    _textTargetPosition = {x, y};
    _isTextTargetDifferent = true;
}

void CoinPurchaseAnimation::StartAnimation() {
    Logger::Info("PurchaseAnimation started.");
    GetNode().SetActive(true);
    amountText->GetNode().SetActive(true);
}

void CoinPurchaseAnimation::OnAnimationEnd() {
    engine::Node& text = amountText->GetNode();
    // Without a target of its own the text follows the coins.
    const Vec2 target = _isTextTargetDifferent ? _textTargetPosition : _targetPosition;
    const auto paths = RandomPathDrawer(pathSettings.MaxCurve(), _textInitialPosition, target).GetPaths();
    text.SetPosition(paths.front());
    // Move and scale run together for one second; a text of scale 1 ends at 0.25.
    _textTween = engine::Sequence()
                     .Append(engine::MoveAlong(text, paths, 1, pathSettings.Path()).With(pathSettings.EaseType()))
                     .Join(engine::ScaleTo(text, {_textInitialScale * 0.25f, 0}, 1))
                     .OnDone([this] { OnTextTweenCompleted(); })
                     .Start();
}

void CoinPurchaseAnimation::OnTextTweenCompleted() {
    // SetAmount can call this in mid-flight, so the tween is dropped before the text is put back.
    _textTween = {};
    engine::Node& text = amountText->GetNode();
    text.SetActive(false);
    text.SetLocalScale({_textInitialScale, 1});
    text.SetPosition({_textInitialPosition, 0});
    GetNode().SetActive(false);
    Logger::Info("PurchaseAnimation completed.");
    OnAnimationCompleted.Raise(_amount);
    // A text target counts for one run; the next run uses the coins' target unless it is set
    // again.
    _isTextTargetDifferent = false;
    _targetPosition = _textTargetPosition = {};
}

}    // namespace Tessaro
