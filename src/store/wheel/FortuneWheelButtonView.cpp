#include "store/wheel/FortuneWheelButtonView.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "engine/scene/node.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void FortuneWheelButtonView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("freeWheel", freeWheel);
    fields.Link("superWheel", superWheel);
    fields.Link("timeText", timeText);
    fields.Operation("OnFreeWheelButtonPressed", _listener, &IFortuneWheelButtonListener::OnFreeWheelButtonPressed);
    fields.Operation("OnSuperWheelButtonPressed", _listener, &IFortuneWheelButtonListener::OnSuperWheelButtonPressed);
}

void FortuneWheelButtonView::Show() {
    GetNode().SetPlace(1);    // just above the home screen, so that the lobbies cover it
    BaseView::Show();
}

void FortuneWheelButtonView::ShowFreeWheelButton() { ShowOnly(freeWheel.Get()); }
void FortuneWheelButtonView::HideWheelButtons() { ShowOnly(nullptr); }

void FortuneWheelButtonView::ShowSuperWheelButton(std::int64_t remainingSeconds) {
    ShowOnly(superWheel.Get());
    _superWheelTimerRoutine = StartRoutine(CountDown(remainingSeconds));
}

void FortuneWheelButtonView::ShowOnly(const engine::Node* button) {
    StopRoutine(_superWheelTimerRoutine);
    for (const auto& each : {freeWheel, superWheel}) each->SetActive(each.Get() == button);
}

// As Util::FormatDate, but the hours go on beyond a day.
static std::string SuperWheelTimeText(std::int64_t seconds) {
    constexpr std::int64_t secondsOfHour = 3600;
    const std::int64_t hours = seconds / secondsOfHour;
    return (hours > 0 ? engine::Format("{0:D2}:", hours) : "") + Util::FormatDate(seconds % secondsOfHour);
}

engine::Routine FortuneWheelButtonView::CountDown(std::int64_t seconds) {
    const double start = engine::clock.RealTime();    // which also counts while the machine sleeps
    for (std::int64_t left = seconds; left >= 0;) {
        timeText->SetText(SuperWheelTimeText(left));
        co_await engine::RealSeconds{1};
        left = seconds + 1 - std::llround(engine::clock.RealTime() - start);    // the first number stays for 2 s
    }
    superWheel->SetActive(false);
    if (_listener) _listener->OnSuperWheelTimerFinished();
}

}    // namespace Tessaro
