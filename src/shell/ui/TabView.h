#pragma once
#include <string>
#include <vector>

#include "shell/ui/UiTabButton.h"

namespace Tessaro {

struct TabSection {
    int TabIndex = 0;
    std::string TabName;
    engine::Ref<engine::Node> Container;
    engine::Ref<UiTabButton> TabButton;
    void Describe(engine::Fields& fields);
};

// Tabs, each with a section; one section is shown.
class TabView : public engine::Component {
public:
    engine::Event<std::string, std::string> OnSectionOpened;    // by the player: names of this view and of the section

    void SelectTabWithIndex(int tabIndex, bool isAuto = true);    // isAuto: not by the player

    void OnCreated() override;
    void OnStart() override { SelectTabWithIndex(selectedSection); }
    void Describe(engine::Fields& fields) override;

private:
    std::vector<TabSection> sections;
    int selectedSection = 0;
    std::string tabViewName;
    engine::Subscriptions _onClick;
};

}    // namespace Tessaro
