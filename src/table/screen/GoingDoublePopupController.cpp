#include "table/screen/GoingDoublePopupController.h"

#include "table/model/ActiveGameModel.h"

namespace Tessaro {

GoingDoublePopupController::GoingDoublePopupController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _loading(0, [this] { engine::ReportIfFails(LoadView()); }) {}    // TakeView needs a shared_ptr to this

engine::Task<> GoingDoublePopupController::LoadView() {
    return TakeView(ViewGenerator->GetViewFromMiddle<IGoingDoublePopup>(ViewName::GoingDoublePopup),
                    [this](const engine::Ref<IGoingDoublePopup>& view) { OnGoingDoublePopupCreated(view); });
}

void GoingDoublePopupController::OnGoingDoublePopupCreated(const engine::Ref<IGoingDoublePopup>& view) {
    _view = view;
    OnViewCreated(view);
    Hide();
}

void GoingDoublePopupController::OnViewLoaded() {
    WhileLoaded(_activeGameModel->OnShowGoingDoublePopup,
                [this](const std::vector<TilePtr>& tiles) { _view->Show(tiles); });
    WhileLoaded(_activeGameModel->OnGameEnd, [this] { _view->Hide(); });    // its tiles are gone
}

bool GoingDoublePopupController::ClosePanel() {
    Hide();
    return true;
}

void GoingDoublePopupController::OnViewUnloadStarted() {
    _loading.Cancel();
    _view = {};
}

}    // namespace Tessaro
