/*
 * Declares the controllers of two final popups, which differ in what they need: one reacts to a
 * button and opens a page, the other only displays the player's id and a link.
 */
#pragma once
#include "shell/screens/DisposableBaseController.h"
#include "web_api/AccountScreens.h"
#include "web_api/data_rights/IAccountNoticeViews.h"

// The two popups at which a login ends for good. Neither can be closed.
namespace Tessaro {

struct ILegalDataProvider;
struct VantorModel;

class DeleteRequestPopupController : public DisposableBaseController,
                                     public IDeleteRequestPopupController,
                                     public IDeleteRequestPopupListener {
public:
    DeleteRequestPopupController(IServiceLocator& locator, IContext* context);
    void OnControlButtonClicked() override;

protected:
    engine::Task<> LoadView() override;

private:
    const std::shared_ptr<ILegalDataProvider> _legalDataProvider;
};

// Unlike its neighbour it implements no listener and no back key handling, so there is no press
// for it to answer.
class SuspendedPopupController : public DisposableBaseController, public ISuspendedPopupController {
public:
    SuspendedPopupController(IServiceLocator& locator, IContext* context);

protected:
    engine::Task<> LoadView() override;

private:
    const std::shared_ptr<VantorModel> _vantorModel;
};

}    // namespace Tessaro
