#pragma once
#include "engine/ui/text.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

// One row of a DropDown.
class DropDownItem : public engine::Component {
public:
    engine::Event<int> OnSelected;    // with its index

    void SetIndex(int index);    // rows are striped
    void SetText(std::string value) { text->SetText(std::move(value)); }
    void HighLight(bool highlighted);
    void Clear() { OnSelected.Clear(); }
    void OnButtonPressed() { OnSelected.Raise(_index); }

    void Describe(engine::Fields& fields) override;

private:
    engine::SpritePtr evenImage, oddImage;
    engine::Ref<engine::Text> text;
    engine::Ref<UiButton> button;
    int _index = 0;
};

}    // namespace Tessaro
