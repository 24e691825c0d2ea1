#include "social/leaderboards/Top100CurrentView.h"

#include "engine/base/clock.h"
#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

static constexpr std::int64_t SecondsOfHour = 3600, SecondsOfDay = 24 * SecondsOfHour;

static std::string RemainingTimeText(std::int64_t seconds) {
    const std::string title = Util::Localized("top100_remaining_time") + " ";
    const std::int64_t days = seconds / SecondsOfDay, hours = seconds % SecondsOfDay / SecondsOfHour;
    if (days == 0) return title + engine::Format("{0:D2}:{1:D2}:{2:D2}", hours, seconds / 60 % 60, seconds % 60);
    std::string text = engine::Format("{0}{1} {2}", title, days, Util::Localized("top100_counter_day"));
    if (hours > 0) text += engine::Format(" {0} {1}", hours, Util::Localized("top100_counter_hour"));
    return text;
}

void Top100CurrentView::Describe(engine::Fields& fields) {
    fields.Link("boards", boards);
    fields.Link("remainingTime", remainingTime);
    fields.Link("remainingTimeText", remainingTimeText);
}

void Top100CurrentView::Fill(const WeeklyBoards& week, const std::string& myUserId) {
    boards->Fill(week, myUserId);
    StopRoutines();
    StartRoutine(CountDown(week.ExpireTime));
}

engine::Routine Top100CurrentView::CountDown(std::int64_t expireTime) {
    constexpr engine::Color white{1, 1, 1, 1}, green{0, 1, 0, 1};
    while (expireTime >= engine::clock.UnixMilliseconds()) {
        const std::int64_t seconds = (expireTime - engine::clock.UnixMilliseconds()) / 1000;
        remainingTime->SetActive(true);
        remainingTimeText->SetText(RemainingTimeText(seconds));
        remainingTimeText->SetColor(seconds < SecondsOfDay ? green : white);
        co_await engine::Seconds{1};
    }
}

}    // namespace Tessaro
