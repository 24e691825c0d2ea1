#include "table/objects/BasicRemoteRackController.h"

#include "table/views/BasicRemoteRackView.h"

namespace Tessaro {

engine::Task<> BasicRemoteRackController::LoadView() {
    return TakeView(ViewGenerator->GetViewInWorld<BasicRemoteRackView>(ViewName::RemoteRack), [this](const auto& view) {
        RackView = view;
        view->SetRack({shared_from_this(), this});
        OnViewCreated(view);
    });
}

void BasicRemoteRackController::OnViewLoaded() {
    RackView->SetPosition(_place);
    RemoteRack::OnViewLoaded();
}

}    // namespace Tessaro
