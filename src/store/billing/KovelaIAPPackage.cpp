/*
 * Builds the purchaser around a catalogue serializer that works on the path from the settings, and
 * gives it up on disposal.
 */
#include "store/billing/KovelaIAPPackage.h"

#include <utility>

#include "payments/purchaser/InAppPurchaser.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

KovelaIAPPackage::KovelaIAPPackage(IAP::Impl::PurchaserParts parts) : _settings(parts.Settings) {
    Logger::Info("KovelaIAPPackage.Constructor: KovelaIAPPackage has been created.");
    parts.CatalogSerializer = std::make_shared<IAP::FileCatalogSerializer>(_settings->CachedCatalogPathOrDefault());
    _purchaser = IAP::Impl::InAppPurchaser::CreateWithCatalogFromFile(std::move(parts));
}

void KovelaIAPPackage::Dispose() {
    // The member is null before the purchaser's own Dispose runs, so a second call does nothing.
    if (const auto purchaser = std::exchange(_purchaser, nullptr)) purchaser->Dispose();
}

}    // namespace Tessaro
