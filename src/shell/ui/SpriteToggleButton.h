/*
 * Joins the on and off states of ToggleButton with a sprite face.
 */
#pragma once
#include "shell/ui/ButtonFaces.h"
#include "shell/ui/ToggleButton.h"

namespace Tessaro {

class SpriteToggleButton : public SpriteFace<ToggleButton> {
public:
    SpriteToggleButton() : SpriteFace({0, -6}) {}
};

}    // namespace Tessaro
