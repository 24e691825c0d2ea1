#include "store/billing/PrefPostChipPurchaseInformer.h"

#include "engine/storage/preferences.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"

namespace Tessaro {

static constexpr const char* ChipRefreshKey = "PostChipPurchaseRequired";

PrefPostChipPurchaseInformer::PrefPostChipPurchaseInformer(IServiceLocator& locator)
    : _requestService(locator.Require<IRequestService>()), _willNotify(engine::preferences.GetInt(ChipRefreshKey) > 0) {
    const auto userModel = locator.Require<UserModel>();
    _onAuthResult = userModel->OnAuthResult.Subscribe([this](auto) { NotifyIfNecessary(); });
    _onUserInfoChanged = userModel->OnUserInfoChanged.Subscribe([this] {
        if (_willNotify) SetWillNotify(false);
    });
    NotifyIfNecessary();
}

void PrefPostChipPurchaseInformer::SendChipPurchaseSuccess() {
    SetWillNotify(true);
    NotifyIfNecessary();
}

void PrefPostChipPurchaseInformer::Dispose() {
    _onAuthResult.Cancel();
    _onUserInfoChanged.Cancel();
}

void PrefPostChipPurchaseInformer::SetWillNotify(bool willNotify) {
    _willNotify = willNotify;
    engine::preferences.SetInt(ChipRefreshKey, willNotify ? 1 : 0);
}

void PrefPostChipPurchaseInformer::NotifyIfNecessary() const {
    if (_willNotify) _requestService->SendUserRefreshChips();
}

}    // namespace Tessaro
