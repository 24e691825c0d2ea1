#include "social/leaderboards/Top100LeaderboardWinnersView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void Top100LeaderboardWinnersView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("boards", boards);
    fields.Operation("OnClosePressed", _listener, &ITop100LeaderboardWinnersListener::OnClosed);
}

}    // namespace Tessaro
