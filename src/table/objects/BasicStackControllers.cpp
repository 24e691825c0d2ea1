#include "table/objects/BasicStackControllers.h"

#include "table/views/BasicRemoteStackView.h"

namespace Tessaro {

engine::Task<> BasicPlayerStack::LoadView() {
    return TakeView(ViewGenerator->GetViewInWorld<BasicPlayerStackView>(ViewName::PlayerStack),
                    [this](const auto& view) {
                        StackPileView = view;
                        OnViewCreated(view);
                        view->SetPlayerStackPile({shared_from_this(), this});
                        SetListener();
                    });
}

void BasicPlayerStack::OnViewLoaded() {
    RemotePlayerStack::OnViewLoaded();
    StackPileView->SetPosition(TablePosition::Left);
}

void BasicPlayerStack::OnViewUnloadStarted() {
    Reset();    // its tiles go back to the pool
    RemotePlayerStack::OnViewUnloadStarted();
    StackPileView = {};
}

engine::Task<> BasicRemoteStackController::LoadView() {
    return TakeView(ViewGenerator->GetViewInWorld<BasicRemoteStackView>(ViewName::RemoteStack),
                    [this](const auto& view) {
                        StackPileView = view;
                        SetListener();
                        OnViewCreated(view);
                    });
}

void BasicRemoteStackController::OnViewLoaded() {
    StackPileView->SetPosition(_place);
    RemoteStackPile::OnViewLoaded();
}

void BasicRemoteStackController::OnViewUnloadStarted() {
    Reset();    // its tiles go back to the pool
    RemoteStackPile::OnViewUnloadStarted();
    StackPileView = {};
}

}    // namespace Tessaro
