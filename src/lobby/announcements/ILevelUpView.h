/*
 * Lets a controller show level and prize in one call, while the using keeps the plain Show
 * visible.
 */
#pragma once
#include <cstdint>

#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct ILevelUpListener {
    virtual ~ILevelUpListener() = default;
    virtual void OnClaim() = 0;
};

struct ILevelUpView : IListenedView<ILevelUpListener> {
    using IView::Show;
    virtual void Show(int level, std::int64_t prize) = 0;
};

}    // namespace Tessaro
