/*
 * Listens for ban notices for as long as the controller lives, and opens its own popup when one
 * arrives. The latest ban is kept in the fields, and ApplyBan brings it to the view once that is
 * shown.
 */
#include "web_api/data_rights/BanPopupController.h"

#include "server_link/messaging/IRemoteLayer.h"
#include "shell/screens/BackKey.h"

namespace Tessaro {

BanPopupController::BanPopupController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _onBanData(locator.Require<UserBannedData>()->OnBanDataReceived.Subscribe(
          [this](BanType type, const std::string& message) { OnBanDataReceived(type, message); })) {}

void BanPopupController::Dispose() {
    // Cancelled first, so that no notice reaches a controller that is being taken down.
    _onBanData.Cancel();
    BaseController::Dispose();
}

void BanPopupController::OnBanDataReceived(BanType type, const std::string& message) {
    // Stored before the popup opens, because the view may not exist yet. If it is still loading,
    // nothing more happens here and OnViewShown applies the latest values.
    _banType = type;
    _message = message;
    if (!Context->IsOpen<IBanPopupController>()) Context->Open<IBanPopupController>();
    else if (_banView) ApplyBan();
}

engine::Task<> BanPopupController::LoadView() { return LoadInto(_banView, ViewName::BanPopup, ViewLayer::Top, this); }

void BanPopupController::OnViewShown() {
    BaseController::OnViewShown();
    ApplyBan();
}

void BanPopupController::ApplyBan() {
    _banView->SetBanMessage(_banType, _message);
    if (_banType != BanType::Chat) _remoteLayer->Disconnect(false);
}

void BanPopupController::OnAndroidBack() {
    if (_banType == BanType::Chat) OnClosePressed();
    else LogBackKeyOfButtonsOnly();
}

void BanPopupController::OnDataRequestPressed() {
    if (!Context->IsOpen<IGdprPopupController>()) Context->Open<IGdprPopupController>();
}

}    // namespace Tessaro
