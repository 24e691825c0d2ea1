/*
 * Shows the tournament's rules, one text for each rule, found among the children of a parent node
 * when the listener is set.
 */
#include "social/tournament/views/TournamentInfoView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void TournamentInfoView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("rulesParent", rulesParent);
    fields.Operation("OnBackButtonPressed", _listener, &ITournamentInfoListener::OnBackButtonPressed);
}

void TournamentInfoView::SetListener(engine::Ref<ITournamentInfoListener> listener) {
    _listener = std::move(listener);
    // Until this has run the list is empty, and SetInfoText does nothing.
    const auto texts = rulesParent->GetAllInChildren<engine::Text>();
    _ruleTexts.assign(texts.begin(), texts.end());
}

void TournamentInfoView::SetInfoText(int index, const std::string& text) {
    // Rules count from 1, so index 1 fills the first text. Zero, negative or too large an index is
    // ignored.
    if (index >= 1 && index <= std::ssize(_ruleTexts)) _ruleTexts[index - 1]->SetText(text);
}

}    // namespace Tessaro
