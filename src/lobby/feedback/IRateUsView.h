#pragma once
#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

struct IRateUsListener {
    virtual ~IRateUsListener() = default;
    virtual void OnRateUsButtonClicked(int starRate) = 0;
    virtual void OnLaterButtonClicked() = 0;
};

struct IRateUsView : virtual IView {
    virtual void SetListener(engine::Ref<IRateUsListener> listener) = 0;
};

}    // namespace Tessaro
