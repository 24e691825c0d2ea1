#pragma once
#include <utility>

#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

// A view that tells its controller what the player does.
template <class Listener> struct IListenedView : virtual IView {
    virtual void SetListener(engine::Ref<Listener> listener) { _listener = std::move(listener); }

protected:
    engine::Ref<Listener> _listener;
};

}    // namespace Tessaro
