#include "social/leaderboards/Top100View.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void Top100View::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Links("tabButtons", tabButtons);
    fields.Link("currentWeek", currentWeek);
    fields.Link("prevWeek", prevWeek);
    fields.Link("rules", rules);
    fields.Operation("OnTabPressed", _listener, &ITop100Listener::OnTabSelected);
    fields.Operation("OnClosePressed", _listener, &ITop100Listener::OnClosed);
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

}    // namespace Tessaro
