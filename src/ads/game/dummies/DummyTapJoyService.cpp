/*
 * Imitates a wall that opens and closes by itself: ShowContent schedules the shown answer after 1
 * second and the dismissal after 1.5, skipping empty callbacks.
 */
#include "ads/game/dummies/DummyTapJoyService.h"

namespace Tessaro {

void DummyTapJoyService::ShowContent(PlacementType, ContentShown onContentShown, ContentDismissed onContentDismissed) {
    constexpr double shownAfterSeconds = 1, dismissedAfterSeconds = 1.5;
    if (onContentShown)
        _answers.emplace_back(shownAfterSeconds, [onContentShown] { onContentShown(/*shown=*/true, 0); });
    if (onContentDismissed) _answers.emplace_back(dismissedAfterSeconds, std::move(onContentDismissed));
}

}    // namespace Tessaro
