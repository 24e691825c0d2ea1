#pragma once
#include "engine/ui/text.h"
#include "store/animations/ICoinPurchaseAnimation.h"
#include "table/screen/BaseGameUIView.h"

namespace Tessaro {

// What lies around a normal table's game: bet and pot, the chat, the menu.
class BasicGameUIView : public BaseGameUIView<IBasicGameListener>, public IBasicGameUiView {
public:
    void SetListener(engine::Ref<IBasicGameListener> listener) override;
    void SetGameData(std::int64_t bet, std::int64_t cash, bool isPair, bool isSpectator) override;
    void StartChipPurchaseAnimation(engine::Vec2 target, std::int64_t amount) override;
    void Dispose() override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> pairIcon, singleIcon;
    engine::Ref<engine::Text> typeText, cashText, chipText;
    engine::Ref<ICoinPurchaseAnimation> coinPurchaseAnimation;
    engine::Subscription _onAnimationCompleted;
};

}    // namespace Tessaro
