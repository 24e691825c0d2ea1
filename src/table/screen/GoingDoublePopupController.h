#pragma once
#include "engine/motion/tween.h"
#include "shell/screens/BaseController.h"
#include "shell/screens/IPartOfScreen.h"
#include "table/screen/IGoingDoublePopup.h"
#include "table/screen/TableScreens.h"

namespace Tessaro {

class ActiveGameModel;

// Shows all tiles of a stack when the model asks for it. The view loads by itself and stays as long as the table.
class GoingDoublePopupController : public BaseController, public IGoingDoublePopupController, public IPartOfScreen {
public:
    GoingDoublePopupController(IServiceLocator& locator, IContext* context);
    bool ClosePanel() override;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override;

private:
    void OnGoingDoublePopupCreated(const engine::Ref<IGoingDoublePopup>& view);

    engine::Ref<IGoingDoublePopup> _view;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    engine::DelayedCall _loading;
};

}    // namespace Tessaro
