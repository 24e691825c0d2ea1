#include "social/leaderboards/Top100LeaderboardWinnersView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void Top100LeaderboardWinnersView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("boards", boards);
    fields.Operation("OnClosePressed", this, &Top100LeaderboardWinnersView::OnClosePressed);
}

void Top100LeaderboardWinnersView::OnClosePressed() {
    if (_listener) _listener->OnClosed();
}

}    // namespace Tessaro
