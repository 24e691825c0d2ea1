#pragma once
#include "engine/ui/text.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

// A tab. The selected one can't be clicked again.
class UiTabButton : public UiButton {
public:
    void SetTabActive(bool active);
    void SetSelected(bool selected);    // not while the tab is inactive
    virtual void Select();
    virtual void Deselect();

    void Describe(engine::Fields& fields) override;

private:
    struct State {
        engine::SpritePtr sprite;
        engine::Rect rect;    // position and size
        float height = 0;
        engine::Color textColor;
    };
    void Show(const State& state);

    State _active, _inactive;
    engine::Ref<engine::Text> text;
    bool setAsLastSiblingWhenActive = true;    // drawn on top; not for tabs in a row, which goes by their order
    bool dynamicRect = false, dynamicHeight = false, dynamicTextColor = false;
    bool _isTabActive = true;
};

}    // namespace Tessaro
