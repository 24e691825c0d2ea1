#include "store/wheel/FortuneWheelScrollView.h"

#include <utility>

#include "engine/scene/fields.h"
#include "engine/scene/node.h"

namespace Tessaro {

void FortuneWheelScrollView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("adaptor", adaptor);
    fields.Links("shadows", shadows);
    fields.Link("scrollParent", scrollParent);
    fields.Link("closeButton", closeButton);
    fields.Link("claimParent", claimParent);
    fields.Link("nextPrevButtonHolder", nextPrevButtonHolder);
    fields.Operation("OnCloseButtonPressed", _listener, &IFortuneWheelScrollListener::OnClosePressed);
    fields.Operation("OnNextButtonPressed", this, &FortuneWheelScrollView::OnNextButtonPressed);
    fields.Operation("OnPreviousButtonPressed", this, &FortuneWheelScrollView::OnPreviousButtonPressed);
}

void FortuneWheelScrollView::OnEnabled() {
    constexpr int firstShadowOrder = 1200;    // above every page
    for (int order = firstShadowOrder; const auto& shadow : shadows)
        shadow->SetOrder({engine::Layer::MiddleUI, order++});
    nextPrevButtonHolder->SetActive(false);
    _onFocus = adaptor->OnFocusedItemChanged.Subscribe([this](int index) {
        StopRoutine(_dragRoutine);
        _dragRoutine = StartRoutine(ReportSwipe(index));
    });
}

int FortuneWheelScrollView::FillAvailableWheels(WheelListContent content) {
    SwitchTo(*scrollParent, claimParent->GetNode(), -1);
    closeButton->SetActive(true);
    const int shown = adaptor->RetrieveDataAndUpdate(std::move(content));
    // After the last free spin a wheel that costs comes to where he has pressed until now.
    if (_transition->IsRunning()) GiveTimeToLook(*scrollParent, TransitionAnimTime + ButtonBase::TimeToLook);
    if (_dragStartIndex >= 0) _dragStartIndex = shown;    // a refill that moves the wheel isn't a swipe
    return shown;
}

void FortuneWheelScrollView::FillClaimableWheel(const ClaimableWheel& claimableWheel, const Wheel& wheelData,
                                                bool isDoublePrized, SpinCallbacks callbacks) {
    SwitchTo(claimParent->GetNode(), *scrollParent, 1);
    closeButton->SetActive(false);
    claimParent->FillClaimableView(wheelData.Slots, claimableWheel, isDoublePrized, std::move(callbacks));
}

void FortuneWheelScrollView::SwitchTo(engine::Node& coming, engine::Node& going, float side) {
    const engine::Node* before = std::exchange(_shown, &coming).Get();
    if (before == &coming) return;
    coming.SetActive(true);
    if (!before) return going.SetActive(false);

    // The list is wider than any screen. What slides away takes no presses.
    const float way = side * engine::Rectangle::Of(*scrollParent).Width();
    coming.Get<engine::Group>()->SetTakesHits(true);
    going.Get<engine::Group>()->SetTakesHits(false);
    engine::Rectangle& area = engine::Rectangle::Of(coming);
    area.SetAnchoredPosition({way, area.AnchoredPosition().y});
    _transition = engine::Sequence()
                      .Append(MoveAnchored(coming, &engine::Vec2::x, 0, TransitionAnimTime))
                      .Join(MoveAnchored(going, &engine::Vec2::x, -way, TransitionAnimTime))
                      .OnDone([gone = engine::Ref<engine::Node>(&going)] { gone->SetActive(false); })
                      .Start();
}

engine::Routine FortuneWheelScrollView::ReportSwipe(int index) {
    constexpr double restSeconds = 0.6;
    co_await engine::Seconds{restSeconds};
    const int start = std::exchange(_dragStartIndex, index);
    if (_listener) _listener->OnSwiped(start, index);
}

}    // namespace Tessaro
