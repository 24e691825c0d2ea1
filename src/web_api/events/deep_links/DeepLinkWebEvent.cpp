#include "web_api/events/deep_links/DeepLinkWebEvent.h"

#include "shell/screens/Messages.h"

namespace Tessaro {

DeepLinkWebEvent::DeepLinkWebEvent(IServiceLocator& locator, const std::string& url)
    : DeepLinkEvent(url)
    , UserModel(locator.Require<Tessaro::UserModel>())
    , _webService(locator.Require<IWebService>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>()) {}

void DeepLinkWebEvent::ShowMessage(const std::string& message, std::function<void()> onPressed) {
    const auto check = Messages::ClosingButton(PopupButtonType::Check, std::move(onPressed));
    BasicPopupModel::Builder popup;
    popup.SetMessage(message).SetRightButton(check).WithOnTop();
    _basicPopupManager->CreateBasicPopup(popup.Build());
}

}    // namespace Tessaro
