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

}    // namespace Tessaro
