#pragma once
#include <string>
#include <vector>

#include "shell/ui/DropDownItem.h"

namespace Tessaro {

// A field that shows one of several texts, and opens a list of them to choose another.
class DropDown : public engine::Component {
public:
    using SelectedEvent = engine::Listeners<int>;
    SelectedEvent onSelected;    // with the index, when the player chose it

    void UpdateItems(std::vector<std::string> items, bool updateSelectedField = true);
    int Index() const { return _index; }
    void SetIndex(int index);
    void OnButtonClicked();    // opens or closes the list
    void Close() { dropDownHolder->GetNode().SetActive(false); }

    void OnCreated() override;
    void OnDisabled() override { Close(); }
    void Describe(engine::Fields& fields) override;

private:
    struct Row {
        engine::Ref<DropDownItem> item;
        engine::Subscription onSelected;
    };
    void FitRowCount();
    void UpdateSelectedField();
    void Choose(int index);
    void FitHeight();

    engine::Ref<engine::Rectangle> dropDownHolder;    // the open list
    engine::Ref<DropDownItem> prototype;              // a hidden row
    engine::Ref<engine::Text> selectedText;
    engine::Ref<engine::Rectangle> frame;    // around the open list
    engine::Vec2 frameMargin;
    float maxHeight = 0;    // 0 is any
    bool adjustFrameHeightPerContent = false, keepFrame = false;
    engine::Ref<engine::Rectangle> content;    // holds the rows

    std::vector<std::string> _items;
    int _index = 0;
    std::vector<Row> _rows;
};

}    // namespace Tessaro
