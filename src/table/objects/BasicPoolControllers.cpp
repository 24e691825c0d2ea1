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

engine::Task<> BasicRemotePool::LoadView() {
    return TakeView(ViewGenerator->GetViewInWorld<BasicRemotePoolView>(ViewName::RemotePool), [this](const auto& view) {
        PoolPileView = view;
        view->SetPoolListener({shared_from_this(), this});
        OnViewCreated(view);
    });
}

void BasicRemotePool::OnViewLoaded() {
    RemotePlayerPool::OnViewLoaded();
    WhileLoaded(ActiveGameModel->OnJoinTable, [this] { OnJoinGame(); });
}

void BasicRemotePool::OnViewShown() {
    RemotePlayerPool::OnViewShown();
    OnJoinGame();
}

void BasicRemotePool::OnJoinGame() {
    if (ActiveGameModel->IsGameActive) ShowPile();
}

}    // namespace Tessaro
