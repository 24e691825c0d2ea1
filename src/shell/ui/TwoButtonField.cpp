#include "shell/ui/TwoButtonField.h"

#include <algorithm>

#include "shell/utils/Util.h"

namespace Tessaro {

void TwoButtonField::TextSpritePair::Describe(engine::Fields& fields) {
    fields.Value("text", Text);
    fields.Value("sprite", Sprite, engine::Need::Optional);
}

void TwoButtonField::Describe(engine::Fields& fields) {
    fields.Link("field", field);
    fields.Link("image", image, engine::Need::Optional);
    fields.Link("leftButton", leftButton);
    fields.Link("rightButton", rightButton);
    fields.Value("changeBackground", changeBackground, engine::Need::Optional);
    fields.Value("localize", localize, engine::Need::Optional);
    fields.Value("loops", loops, engine::Need::Optional);
    fields.Records("itemPairs", itemPairs, engine::Need::Optional);
    fields.Listeners("onSelected", onSelected);
}

void TwoButtonField::OnCreated() {
    _onLeft = leftButton->AddOnClickListener([this] { OnLeftButtonClicked(); });
    _onRight = rightButton->AddOnClickListener([this] { OnRightButtonClicked(); });
    UpdateField();
}

void TwoButtonField::SetValues(std::vector<TextSpritePair> values) {
    itemPairs = std::move(values);
    SetIndex(0);
}

void TwoButtonField::SetIndex(int index) {
    _index = index;
    UpdateField();
}

void TwoButtonField::UpdateField() {
    if (itemPairs.empty()) return;
    const int last = static_cast<int>(itemPairs.size()) - 1;
    _index = std::clamp(_index, 0, last);
    const TextSpritePair& item = itemPairs[_index];
    field->SetText(localize ? Util::Localized(item.Text) : item.Text);
    if (changeBackground && image) image->SetSprite(item.Sprite);
    if (loops) return;
    leftButton->SetInteractable(_index != 0);
    rightButton->SetInteractable(_index != last);
}

void TwoButtonField::Step(int way) {
    const int count = static_cast<int>(itemPairs.size()), next = _index + way;
    if (count == 0 || (!loops && (next < 0 || next == count))) return;
    _index = (next + count) % count;
    onSelected.Raise(_index);
    if (!IsDestroyed()) UpdateField();
}

}    // namespace Tessaro
