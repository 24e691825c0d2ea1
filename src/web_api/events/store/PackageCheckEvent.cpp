#include "web_api/events/store/PackageCheckEvent.h"

#include <utility>

#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "store/models/ProductsData.h"
#include "web_api/events/store/FetchProductsEvent.h"

namespace Tessaro {

PackageCheckEvent::PackageCheckEvent(IServiceLocator& locator, std::shared_ptr<ProductItem> package)
    : _package(std::move(package))
    , _buyer(locator.Require<UserModel>())
    , _products(locator.Require<ProductsData>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _fetch(std::make_shared<FetchProductsEvent>(locator))
    , _onFetched(_fetch->OnSucceeded.Subscribe([this] { OnCatalogue(); }))
    , _onFailed(_fetch->OnFailed.Subscribe([this](const Error&) { OnEventSucceeded(); })) {}

void PackageCheckEvent::Execute() {
    if (_package->IsStoreProduct) _fetch->Execute();
    else OnEventSucceeded();
}

void PackageCheckEvent::OnCatalogue() {
    const auto now = _products->Find(_package->ProductId).Item;
    if (now && now->AmountAsLong() >= _package->AmountAsLong()) return OnEventSucceeded();
    if (_buyer.IsSignedIn())
        Messages::ShowOnTop(*_basicPopupManager, Util::Localized("store_package_changed"), PopupButtonType::Check);
    OnEventFailed(Error(ErrorType::PurchaseCancelled));
}

}    // namespace Tessaro
