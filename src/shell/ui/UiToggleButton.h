#pragma once
#include "shell/ui/ButtonFaces.h"
#include "shell/ui/ToggleButton.h"

namespace Tessaro {

class UiToggleButton : public ImageFace<ToggleButton> {};

}    // namespace Tessaro
