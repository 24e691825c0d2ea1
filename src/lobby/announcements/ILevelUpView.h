#pragma once
#include <cstdint>

#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

struct ILevelUpListener {
    virtual ~ILevelUpListener() = default;
    virtual void OnClaim() = 0;
};

struct ILevelUpView : virtual IView {
    using IView::Show;
    virtual void Show(int level, std::int64_t prize) = 0;
    virtual void SetListener(engine::Ref<ILevelUpListener> listener) = 0;
};

}    // namespace Tessaro
