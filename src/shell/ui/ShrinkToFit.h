#pragma once
#include "engine/scene/component.h"

namespace Tessaro {

// Scales its node down, in proportion, as far as its rectangle is larger than the one above it.
class ShrinkToFit : public engine::Component {
public:
    void OnLateUpdate(float) override { Fit(); }
    void OnSizeChanged() override { Fit(); }

private:
    void Fit();
};

}    // namespace Tessaro
