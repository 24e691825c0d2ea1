#pragma once
#include "shell/screens/BaseView.h"
#include "shell/ui/UiTabButton.h"
#include "social/leaderboards/Top100CurrentView.h"

namespace Tessaro {

class Top100View : public BaseView, public ITop100View {
public:
    void OpenCurrentWeekTab(const WeeklyBoards& boards, const std::string& myUserId) override;
    void OpenPrevWeekTab(const WeeklyBoards& boards, const std::string& myUserId) override;
    void OpenRulesTab() override { SelectTab(ITop100Listener::RulesTab); }
    void SelectTab(int index) override;
    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::Ref<UiTabButton>> tabButtons;
    engine::Ref<Top100CurrentView> currentWeek;
    engine::Ref<Top100Boards> prevWeek;
    engine::Ref<engine::Node> rules;
};

}    // namespace Tessaro
