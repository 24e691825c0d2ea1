#pragma once
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "store/wheel/IFortuneWheelViews.h"

namespace Tessaro {

// On the home screen: the button of the free wheel, or that of the super wheel with the time left.
class FortuneWheelButtonView : public BaseView, public IFortuneWheelButtonView {
public:
    void Show() override;
    void ShowFreeWheelButton() override;
    void ShowSuperWheelButton(std::int64_t remainingSeconds) override;
    void HideWheelButtons() override;

    void Describe(engine::Fields& fields) override;

private:
    void ShowOnly(const engine::Node* button);
    engine::Routine CountDown(std::int64_t seconds);

    engine::Ref<engine::Node> freeWheel, superWheel;
    engine::Ref<engine::Text> timeText;

    engine::RoutineId _superWheelTimerRoutine;
};

}    // namespace Tessaro
