/*
 * Fixes which listener receives the popup's two presses; the view itself adds nothing to
 * IListenedView.
 */
#pragma once
#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct IFullPotPopupListener {
    virtual ~IFullPotPopupListener() = default;
    virtual void OnClose() = 0;
    virtual void OnFindTable() = 0;
};

struct IFullPotPopupView : IListenedView<IFullPotPopupListener> {};

}    // namespace Tessaro
