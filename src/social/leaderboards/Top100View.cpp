#include "social/leaderboards/Top100View.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void Top100View::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Links("tabButtons", tabButtons);
    fields.Link("currentWeek", currentWeek);
    fields.Link("prevWeek", prevWeek);
    fields.Link("rules", rules);
    fields.Operation("OnTabPressed", this, &Top100View::OnTabPressed);
    fields.Operation("OnClosePressed", this, &Top100View::OnClosePressed);
}

void Top100View::OpenCurrentWeekTab(const WeeklyBoards& boards, const std::string& myUserId) {
    SelectTab(ITop100Listener::CurrentWeekTab);
    currentWeek->Fill(boards, myUserId);
}

void Top100View::OpenPrevWeekTab(const WeeklyBoards& boards, const std::string& myUserId) {
    SelectTab(ITop100Listener::PrevWeekTab);
    prevWeek->Fill(boards, myUserId);
}

void Top100View::SelectTab(int index) {
    for (int i = 0; i < std::ssize(tabButtons); ++i) tabButtons[i]->SetSelected(i == index);
    currentWeek->GetNode().SetActive(index == ITop100Listener::CurrentWeekTab);
    prevWeek->GetNode().SetActive(index == ITop100Listener::PrevWeekTab);
    rules->SetActive(index == ITop100Listener::RulesTab);
}

void Top100View::OnTabPressed(int index) {
    if (_listener) _listener->OnTabSelected(index);
}

void Top100View::OnClosePressed() {
    if (_listener) _listener->OnClosed();
}

}    // namespace Tessaro
