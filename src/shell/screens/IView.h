#pragma once
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// The visible half of a screen: a component of the scene. Whoever asked for it holds an engine::Ref and disposes it.
// Interfaces of views extend it virtually, so that BaseView has Show, Hide and Dispose for them. One that tells its
// controller what the player does extends IListenedView instead.
struct IView : IDisposable {
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

}    // namespace Tessaro
