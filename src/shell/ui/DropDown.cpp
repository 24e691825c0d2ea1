#include "shell/ui/DropDown.h"

#include <algorithm>

namespace Tessaro {

void DropDown::Describe(engine::Fields& fields) {
    fields.Link("dropDownHolder", dropDownHolder);
    fields.Link("prototype", prototype);
    fields.Link("selectedText", selectedText);
    fields.Link("frame", frame, engine::Need::Optional);
    fields.Value("frameMargin", frameMargin, engine::Need::Optional);
    fields.Value("maxHeight", maxHeight, engine::Need::Optional);
    fields.Value("adjustFrameHeightPerContent", adjustFrameHeightPerContent, engine::Need::Optional);
    fields.Value("keepFrame", keepFrame, engine::Need::Optional);
    fields.Link("content", content);
    fields.Value("items", _items, engine::Need::Optional);
    fields.Listeners("onSelected", onSelected);
    fields.Operation("OnButtonClicked", this, &DropDown::OnButtonClicked);
    fields.Operation("Close", this, &DropDown::Close);
}

void DropDown::OnCreated() {
    if (!_rows.empty()) return;    // UpdateItems was called before the node was first shown
    UpdateItems(_items.empty() ? std::vector<std::string>{"1241234", "035476035", "298379234"} : _items);
}

// --- the items

void DropDown::UpdateItems(std::vector<std::string> items, bool updateSelectedField) {
    _items = std::move(items);
    FitRowCount();
    for (std::size_t i = 0; i < _rows.size(); ++i) {
        DropDownItem& row = *_rows[i].item;
        row.GetNode().MoveLast();
        row.SetIndex(static_cast<int>(i));
        row.SetText(_items[i]);
    }
    if (updateSelectedField) UpdateSelectedField();
}

void DropDown::FitRowCount() {
    while (_rows.size() < _items.size()) {
        const auto node = prototype->GetNode().Copy(prototype->GetNode().Parent());
        auto& item = *node->Get<DropDownItem>();
        _rows.push_back({&item, item.OnSelected.Subscribe([this](int index) { Choose(index); })});
        node->SetActive(true);
    }
    while (_rows.size() > _items.size()) {
        const auto item = _rows.back().item;
        _rows.pop_back();
        item->Clear();
        item->GetNode().Destroy();
    }
}

void DropDown::UpdateSelectedField() {
    if (!_items.empty()) _index = std::clamp(_index, 0, static_cast<int>(_items.size()) - 1);
    selectedText->SetText(_items.empty() ? std::string() : _items[_index]);
}

void DropDown::SetIndex(int index) {
    _index = index;
    UpdateSelectedField();
}

void DropDown::Choose(int index) {
    _index = index;
    UpdateSelectedField();
    onSelected.Raise(index);
    if (!IsDestroyed()) Close();
}

// --- the open list

void DropDown::OnButtonClicked() {
    engine::Node& holder = dropDownHolder->GetNode();
    holder.SetActive(!holder.IsActive());
    if (!holder.IsActive()) return;
    if (adjustFrameHeightPerContent) FitHeight();
    if (!frame) return;
    dropDownHolder->LayoutNow();
    frame->GetNode().MoveLast();
    if (!keepFrame) frame->SetSize(dropDownHolder->Area().Size() + frameMargin);
}

void DropDown::FitHeight() {
    content->LayoutNow();
    const float height = content->Height() + frameMargin.y;
    dropDownHolder->SetHeight(maxHeight > 0 ? std::min(height, maxHeight) : height);
}

}    // namespace Tessaro
