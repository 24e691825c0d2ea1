/*
 * Loads the popups for a deleted and a suspended account. Both take their view from ViewGenerator
 * and prepare it in a callback before handing it to OnViewCreated.
 */
#include "web_api/data_rights/ClosedAccountControllers.h"

#include "shell/utils/Constants.h"
#include "shell/utils/UrlUtils.h"
#include "web_api/data_rights/ILegalDataProvider.h"
#include "web_api/models/VantorModel.h"

namespace Tessaro {

DeleteRequestPopupController::DeleteRequestPopupController(IServiceLocator& locator, IContext* context)
    : DisposableBaseController(locator, context), _legalDataProvider(locator.Require<ILegalDataProvider>()) {}

engine::Task<> DeleteRequestPopupController::LoadView() {
    return TakeView(ViewGenerator->GetViewFromTop<IDeleteRequestPopupView>(ViewName::DeleteRequestView),
                    [this](const engine::Ref<IDeleteRequestPopupView>& view) {
                        // The listener is set before the view is handed on, so a press finds it in
                        // place.
                        view->SetListener(this);
                        OnViewCreated(view);
                    });
}

void DeleteRequestPopupController::OnControlButtonClicked() {
    // The address is fetched at the press, not when the popup loads.
    UrlUtils::OpenUrl(_legalDataProvider->GetGdprToBeDeletedUrl());
}

SuspendedPopupController::SuspendedPopupController(IServiceLocator& locator, IContext* context)
    : DisposableBaseController(locator, context), _vantorModel(locator.Require<VantorModel>()) {}

engine::Task<> SuspendedPopupController::LoadView() {
    return TakeView(ViewGenerator->GetViewFromTop<ISuspendedPopupView>(ViewName::SuspendedView),
                    [this](const engine::Ref<ISuspendedPopupView>& view) {
                        // Everything the popup shows is filled in once, here. No listener is set,
                        // as the view has no presses to report.
                        view->Fill(std::to_string(_vantorModel->Kesh.Value()), Constants::CustomerServiceUrl());
                        OnViewCreated(view);
                    });
}

}    // namespace Tessaro
