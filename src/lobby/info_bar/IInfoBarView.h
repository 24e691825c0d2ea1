#pragma once
#include <string>

#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

struct IInfoBarListener {
    virtual ~IInfoBarListener() = default;
    virtual void OnMessageShowed() = 0;
};

struct IInfoBarView : virtual IView {
    virtual void Initialize() = 0;
    virtual void SetListener(engine::Ref<IInfoBarListener> listener) = 0;
    virtual void ShowMessage(const std::string& text) = 0;
};

}    // namespace Tessaro
