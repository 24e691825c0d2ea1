#pragma once
#include <string>
#include <vector>

#include "engine/ui/text.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

// One of a few values, chosen with an arrow to either side.
class TwoButtonField : public engine::Component {
public:
    struct TextSpritePair {
        std::string Text;
        engine::SpritePtr Sprite;
        void Describe(engine::Fields& fields);
    };
    using SelectedEvent = engine::Listeners<int>;
    SelectedEvent onSelected;    // with the index, when the player chose it

    void SetValues(std::vector<TextSpritePair> values);    // begins with the first
    int Index() const { return _index; }
    void SetIndex(int index);
    void OnLeftButtonClicked() { Step(-1); }
    void OnRightButtonClicked() { Step(1); }
    void SetTextColor(engine::Color color) { field->SetColor(color); }

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void Step(int way);
    void UpdateField();

    engine::Ref<engine::Text> field;
    engine::Ref<engine::Image> image;    // behind the text; changes with changeBackground
    engine::Ref<UiButton> leftButton, rightButton;
    bool changeBackground = true, localize = true, loops = false;
    std::vector<TextSpritePair> itemPairs;
    int _index = 0;
    engine::Subscription _onLeft, _onRight;
};

}    // namespace Tessaro
