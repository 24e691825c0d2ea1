#pragma once
#include "engine/scene/component.h"

namespace Tessaro {

// Scales its node down, with all that is on it, until its rectangle fits into the one above.
class ScaleFitter : public engine::Component {
public:
    void OnSizeChanged() override { Fit(); }
    void OnLateUpdate(float) override { Fit(); }    // nobody tells when the rectangle above changes

private:
    void Fit();
};

}    // namespace Tessaro
