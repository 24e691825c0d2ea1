#include "table/screen/BasicGameUIView.h"

#include "engine/scene/fields.h"
#include "shell/utils/LiveText.h"

namespace Tessaro {

void BasicGameUIView::Describe(engine::Fields& fields) {
    BaseGameUIView::Describe(fields);
    fields.Link("pairIcon", pairIcon);
    fields.Link("singleIcon", singleIcon);
    fields.Link("typeText", typeText);
    fields.Link("cashText", cashText);
    fields.Link("chipText", chipText);
    fields.Link("coinPurchaseAnimation", coinPurchaseAnimation);
    fields.Operation("OnChatPressed", GameListener, &IBasicGameListener::OnChatPressed);
}

void BasicGameUIView::SetListener(engine::Ref<IBasicGameListener> listener) {
    GameListener = listener;
    _onAnimationCompleted = coinPurchaseAnimation->OnAnimationCompleted.Subscribe([listener](std::int64_t amount) {
        if (listener) listener->OnChipPurchaseAnimationCompleted(amount);
    });
}

void BasicGameUIView::SetGameData(std::int64_t bet, std::int64_t cash, bool isPair, bool) {
    SetLiveChips(*chipText, bet);
    SetLiveChips(*cashText, cash);
    singleIcon->SetActive(!isPair);
    pairIcon->SetActive(isPair);
    typeText->SetKey(isPair ? "pairs_capital" : "singles_capital");
}

void BasicGameUIView::StartChipPurchaseAnimation(engine::Vec2 target, std::int64_t amount) {
    coinPurchaseAnimation->SetAmount(amount);
    coinPurchaseAnimation->SetTargetPosition(target.x, target.y);
    coinPurchaseAnimation->StartAnimation();
}

void BasicGameUIView::Dispose() {
    BaseGameUIView::Dispose();
    _onAnimationCompleted.Cancel();
}

}    // namespace Tessaro
