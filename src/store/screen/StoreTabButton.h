#pragma once
#include "shell/ui/UiButton.h"
#include "shell/utils/EStoreSection.h"

namespace Tessaro {

class StoreTabButton : public UiButton {
public:
    EStoreSection StoreSection() const { return section; }
    void SetActive(bool active) { GetNode().SetActive(active); }
    void SetSelected(bool selected);

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    EStoreSection section = EStoreSection::None;
    engine::Ref<engine::Node> selection;    // shown while it is selected
    engine::Ref<engine::Text> title;
    engine::Color selectedTitleColor, titleColor;
    engine::Ref<engine::Node> webContent, mobileContent;    // the platform decides which is shown; both may be null
};

}    // namespace Tessaro
