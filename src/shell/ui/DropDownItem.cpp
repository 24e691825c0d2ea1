#include "shell/ui/DropDownItem.h"

namespace Tessaro {

void DropDownItem::Describe(engine::Fields& fields) {
    fields.Value("evenImage", evenImage);
    fields.Value("oddImage", oddImage);
    fields.Link("text", text);
    fields.Link("button", button);
    fields.Operation("OnButtonPressed", this, &DropDownItem::OnButtonPressed);
}

void DropDownItem::SetIndex(int index) {
    _index = index;
    const engine::SpritePtr& sprite = index % 2 == 0 ? evenImage : oddImage;
    GetNode().Get<engine::Image>()->SetSprite(sprite);
    button->SetSprites(sprite, sprite);
}

void DropDownItem::HighLight(bool highlighted) {
    if (highlighted) GetNode().MoveLast();
    else GetNode().MoveFirst();
}

}    // namespace Tessaro
