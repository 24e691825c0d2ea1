#include "lobby/info_bar/InfoBarController.h"

#include "shell/logging/Logger.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/InfoBarModel.h"

namespace Tessaro {

InfoBarController::InfoBarController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _infoBarModel(locator.Require<InfoBarModel>())
    , _activeGameModel(locator.Require<ActiveGameModel>()) {}

engine::Task<> InfoBarController::LoadView() { return LoadInto(_infoBarView, ViewName::InfoBar, ViewLayer::Top, this); }

void InfoBarController::OnViewLoaded() {
    _infoBarView->Initialize();
    WhileLoaded(_infoBarModel->OnMessageShow, [this] { ShowNextMessage(); });
    WhileLoaded(_activeGameModel->OnGamePlaying, [this] { _infoBarModel->Flush(); });
}

void InfoBarController::ShowNextMessage() {
    const std::string text = _infoBarModel->GetCurrentMessage();
    if (text.empty()) return;
    Logger::Info("The info bar says: {0}", text);
    _infoBarView->ShowMessage(text);
}

}    // namespace Tessaro
