/*
 * Shows a tab of the store as selected or not, and on creation picks the content that suits the
 * platform.
 */
#include "store/screen/StoreTabButton.h"

#include "server_link/models/BuildInfo.h"

namespace Tessaro {

void StoreTabButton::Describe(engine::Fields& fields) {
    UiButton::Describe(fields);
    fields.Value("section", section);
    fields.Link("selection", selection);
    fields.Link("title", title);
    fields.Value("selectedTitleColor", selectedTitleColor);
    fields.Value("titleColor", titleColor);
    fields.Link("webContent", webContent, engine::Need::Optional);
    fields.Link("mobileContent", mobileContent, engine::Need::Optional);
}

void StoreTabButton::OnCreated() {
    UiButton::OnCreated();
    // The two variants are switched only as a pair. If either is missing, the other keeps the
    // state it already has, as hiding it could leave the tab without content.
    if (!webContent || !mobileContent) return;
    mobileContent->SetActive(BuildInfo::IsMobilePlatform());
    webContent->SetActive(!BuildInfo::IsMobilePlatform());
}

void StoreTabButton::SetSelected(bool selected) {
    selection->SetActive(selected);
    title->SetColor(selected ? selectedTitleColor : titleColor);
}

}    // namespace Tessaro
