/*
 * Adds a click event to a button with a sprite face: OnClicked raises onClick for its listeners,
 * and Describe lists the event after the fields of the face.
 */
#pragma once
#include "engine/scene/listeners.h"
#include "shell/ui/ButtonBase.h"
#include "shell/ui/ButtonFaces.h"

namespace Tessaro {

// A button in the world, as on the table.
class SpriteButton : public SpriteFace<ButtonBase> {
public:
    using ClickEvent = engine::Listeners<>;
    ClickEvent onClick;

    SpriteButton() : SpriteFace({0, -0.05f}) {}
    // spRenderer is used unchecked, so it must be set before this call.
    void SetSortingLayer(engine::Layer layer) { spRenderer->SetLayer(layer); }
    void Describe(engine::Fields& fields) override {
        SpriteFace::Describe(fields);
        fields.Listeners("onClick", onClick);
    }

protected:
    void OnClicked() override { onClick.Raise(); }
};

}    // namespace Tessaro
