/*
 * Switches between sections by their tab buttons. Clicks and the first selection in OnStart both
 * go through SelectTabWithIndex, which updates the container and button of each section; a click
 * also raises OnSectionOpened.
 */
#include "shell/ui/TabView.h"

namespace Tessaro {

void TabSection::Describe(engine::Fields& fields) {
    fields.Value("tabIndex", TabIndex);
    fields.Value("tabName", TabName);
    fields.Link("container", Container);
    fields.Link("tabButton", TabButton);
}

void TabView::Describe(engine::Fields& fields) {
    fields.Records("sections", sections);
    fields.Value("selectedSection", selectedSection, engine::Need::Optional);
    fields.Value("tabViewName", tabViewName, engine::Need::Optional);
}

void TabView::OnCreated() {
    // The handler keeps a copy of the index, not a reference to the section.
    for (const TabSection& section : sections)
        _onClick.Add(section.TabButton->AddOnClickListener([this, index = section.TabIndex] {
            // A click on the open tab is ignored, so it raises no second event.
            if (index != selectedSection) SelectTabWithIndex(index, /*isAuto=*/false);
        }));
}

void TabView::SelectTabWithIndex(int tabIndex, bool isAuto) {
    const TabSection* selected = nullptr;
    for (const TabSection& section : sections) {
        const bool isSelected = section.TabIndex == tabIndex;
        section.Container->SetActive(isSelected);
        section.TabButton->SetSelected(isSelected);
        if (isSelected) selected = &section;
    }
    if (!selected) return;
    // Stored before the event, so that a listener that selects another tab is not overwritten
    // afterwards.
    selectedSection = tabIndex;
    if (!isAuto) OnSectionOpened.Raise(tabViewName, selected->TabName);
}

}    // namespace Tessaro
