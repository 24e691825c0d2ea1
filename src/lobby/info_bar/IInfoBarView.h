#pragma once
#include <string>

#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct IInfoBarListener {
    virtual ~IInfoBarListener() = default;
    virtual void OnMessageShowed() = 0;
};

struct IInfoBarView : IListenedView<IInfoBarListener> {
    virtual void Initialize() = 0;
    virtual void ShowMessage(const std::string& text) = 0;
};

}    // namespace Tessaro
