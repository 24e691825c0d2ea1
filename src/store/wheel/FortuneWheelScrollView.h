#pragma once
#include <vector>

#include "store/wheel/FortuneWheelScrollAdaptor.h"
#include "store/wheel/FortuneWheelView.h"

namespace Tessaro {

// The wheels' popup. It slides between the list and the page of a bought spin; unfilled it shows a blank wheel.
class FortuneWheelScrollView : public BaseView, public IFortuneWheelScrollView {
public:
    int FillAvailableWheels(WheelListContent content) override;
    void FillClaimableWheel(const ClaimableWheel& claimableWheel, const Wheel& wheelData, bool isDoublePrized,
                            SpinCallbacks callbacks) override;

    void OnNextButtonPressed() { adaptor->ScrollToNext(); }
    void OnPreviousButtonPressed() { adaptor->ScrollToPrevious(); }

    void Describe(engine::Fields& fields) override;
    void OnEnabled() override;
    void OnDisabled() override { _onFocus.Cancel(); }

private:
    static constexpr float TransitionAnimTime = 1.5f;

    void SwitchTo(engine::Node& coming, engine::Node& going, float side);    // from which it comes: -1 is the left
    engine::Routine ReportSwipe(int index);

    engine::Ref<FortuneWheelScrollAdaptor> adaptor;
    std::vector<engine::Ref<engine::Canvas>> shadows;
    engine::Ref<engine::Node> scrollParent, closeButton, nextPrevButtonHolder;
    engine::Ref<FortuneWheelView> claimParent;

    engine::Ref<engine::Node> _shown;    // one of the two parents; none before the first fill
    int _dragStartIndex = -1;
    engine::RoutineId _dragRoutine;
    engine::OwnedTween _transition;
    engine::Subscription _onFocus;
};

}    // namespace Tessaro
