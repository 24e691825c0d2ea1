/*
 * Finds items by product id and raises the catalogue event for the purchaser.
 */
#include "payments/purchaser/InAppPurchaserBase.h"

namespace Vantor::Payments::IAP {

std::shared_ptr<PurchasableItem> InAppPurchaserBase::FindByProductId(const std::string& productId) const {
    const ItemMap& items = PurchasableItemsByProductId();
    const auto found = items.find(productId);
    return found == items.end() ? nullptr : found->second;
}

void InAppPurchaserBase::RaiseCatalogUpdated(const CatalogEventArgs& args) const {
    // A throwing handler is reported here and can't interrupt the catalogue update.
    try {
        CatalogUpdated.Raise(args);
    } catch (...) { engine::ReportException(); }
}

}    // namespace Vantor::Payments::IAP
