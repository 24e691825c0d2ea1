#include "table/objects/BasicPoolControllers.h"

#include "table/model/ActiveGameModel.h"
#include "table/views/PoolView.h"

namespace Tessaro {

engine::Task<> BasicPlayerPool::LoadView() {
    return TakeView(ViewGenerator->GetViewInWorld<BasicPlayerPoolView>(ViewName::PlayerPool), [this](const auto& view) {
        PoolPileView = view;
        view->SetPoolListener({shared_from_this(), this});
        OnViewCreated(view);
        view->SetPlayerPool({shared_from_this(), this});
    });
}

void BasicPlayerPool::OnViewUnloadStarted() {
    RemotePlayerPool::OnViewUnloadStarted();
    PoolPileView = {};
}

engine::Task<> BasicRemotePool::LoadView() {
    return TakeView(ViewGenerator->GetViewInWorld<BasicRemotePoolView>(ViewName::RemotePool), [this](const auto& view) {
        PoolPileView = view;
        view->SetPoolListener({shared_from_this(), this});
        OnViewCreated(view);
    });
}

void BasicRemotePool::OnViewLoaded() {
    RemotePlayerPool::OnViewLoaded();
    _onJoinTable = ActiveGameModel->OnJoinTable.Subscribe([this] { OnJoinGame(); });
}

void BasicRemotePool::OnViewShown() {
    RemotePlayerPool::OnViewShown();
    OnJoinGame();
}

void BasicRemotePool::OnViewUnloadStarted() {
    _onJoinTable.Cancel();
    RemotePlayerPool::OnViewUnloadStarted();
    PoolPileView = {};
}

void BasicRemotePool::OnJoinGame() {
    if (ActiveGameModel->IsGameActive) ShowPile();
}

}    // namespace Tessaro
