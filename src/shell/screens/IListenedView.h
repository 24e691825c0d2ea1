#pragma once
#include <utility>

#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

// A view that tells its controller what the player does. The controller may go before the view:
//
//     struct ILobbyView : IListenedView<ILobbyListener> {    // view->SetListener(this)
//         virtual void UpdateFriendBadge(int count) = 0;
//     };
template <class Listener> struct IListenedView : virtual IView {
    virtual void SetListener(engine::Ref<Listener> listener) { _listener = std::move(listener); }

protected:
    engine::Ref<Listener> _listener;
};

}    // namespace Tessaro
