#pragma once
#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

struct IFullPotPopupListener {
    virtual ~IFullPotPopupListener() = default;
    virtual void OnClose() = 0;
    virtual void OnFindTable() = 0;
};

struct IFullPotPopupView : virtual IView {
    virtual void SetListener(engine::Ref<IFullPotPopupListener> listener) = 0;
};

}    // namespace Tessaro
