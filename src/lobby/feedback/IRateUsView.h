#pragma once
#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct IRateUsListener {
    virtual ~IRateUsListener() = default;
    virtual void OnRateUsButtonClicked(int starRate) = 0;
    virtual void OnLaterButtonClicked() = 0;
};

struct IRateUsView : IListenedView<IRateUsListener> {};

}    // namespace Tessaro
