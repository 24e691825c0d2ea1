#pragma once
#include "lobby/info_bar/IInfoBarView.h"
#include "shell/screens/BaseController.h"

namespace Tessaro {

class ActiveGameModel;
class InfoBarModel;

// Short news at the edge of the lobby and of the table.
class InfoBarController : public BaseController, public IInfoBarListener {
public:
    InfoBarController(IServiceLocator& locator, IContext* context);
    void OnMessageShowed() override { ShowNextMessage(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;

private:
    void ShowNextMessage();

    engine::Ref<IInfoBarView> _infoBarView;
    const std::shared_ptr<InfoBarModel> _infoBarModel;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
};

}    // namespace Tessaro
