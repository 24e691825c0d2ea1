/*
 * Fills a builder from the device or from existing settings, and derives from the plain values the
 * active store, the SKU, addresses, the cache path and retry schedules. The store gives its name,
 * the name and label give the SKU, and the SKU names the catalog file that ends the catalog
 * address. Results are worked out anew on each call, so a changed value shows at the next one. A
 * derived class that picks another store changes this whole chain.
 */
#include "payments/settings/InAppPurchaseSettings.h"

#include <filesystem>

#include "core_runtime/platform/DeviceInfo.h"
#include "engine/assets/deployment.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"
#include "engine/storage/files.h"
#include "payments/stores/ISimulatorStoreController.h"

namespace Vantor::Payments::IAP {

InAppPurchaseSettings::Builder::Builder() : Builder(*Core::Platform::DeviceInfo::Instance()) {}

InAppPurchaseSettings::Builder::Builder(const Core::Platform::DeviceInfoBase& deviceInfo) {
    Platform = deviceInfo.Platform();
    // Empty when there is no data directory yet; CachedCatalogPathOrDefault then looks again at
    // each call.
    CachedCatalogFilePath = GetCachedCatalogDefaultPath();
    SimulatorStoreController = std::make_shared<SimulatorStoreControllerDefault>();
}

// The base copy comes first and the defaults are then laid over it, so a value added to
// InAppPurchaseValues is carried over unless it is reset here.
InAppPurchaseSettings::Builder::Builder(const InAppPurchaseSettings& settings) : InAppPurchaseValues(settings) {
    const InAppPurchaseValues defaults;
    DevEnvironmentSlice = defaults.DevEnvironmentSlice;
    LocalEnvironmentIp = defaults.LocalEnvironmentIp;
    IsMultiSku = defaults.IsMultiSku;
    StoreInitMaxRetries = defaults.StoreInitMaxRetries;
    FetchUnconsumedInitMaxRetries = defaults.FetchUnconsumedInitMaxRetries;
    FetchUnconsumedRetryInitialDelay = defaults.FetchUnconsumedRetryInitialDelay;
    FetchUnconsumedRetryIntervalMultiplier = defaults.FetchUnconsumedRetryIntervalMultiplier;
    FetchUnconsumedMaxRetryDelay = defaults.FetchUnconsumedMaxRetryDelay;
    ConsumeInitMaxRetries = defaults.ConsumeInitMaxRetries;
    ConsumeRetryInitialDelay = defaults.ConsumeRetryInitialDelay;
    ConsumeRetryIntervalMultiplier = defaults.ConsumeRetryIntervalMultiplier;
    ConsumeMaxRetryDelay = defaults.ConsumeMaxRetryDelay;
    // The method gives the resolved address, not the raw field. If the field was empty, the
    // builder now holds a fixed address, which no longer follows a change of Environment or
    // VantorAppId.
    VantorStoreBaseUrl = settings.VantorStoreBaseUrl();
}

// An explicit Google Play override wins even on an Amazon device. An unset override equals neither
// store, so the platform decides: Amazon gives Amazon, and the rest, Unknown included, give Google
// Play.
Store InAppPurchaseSettings::DetermineStore() const {
    if (AndroidStoreOverride == AndroidStore::GooglePlay) return IAP::Store::GooglePlay;
    const bool isAmazon = AndroidStoreOverride == AndroidStore::Amazon || Platform == Core::Platform::Platform::Amazon;
    return isAmazon ? IAP::Store::Amazon : IAP::Store::GooglePlay;
}

bool InAppPurchaseSettings::SendMetadataOnlyInInitialize() const {
    using enum IAP::Store;
    // The two Apple cases can hold only when a derived class chooses the store.
    const auto store = Store();
    return store == Apple || store == AppleMac || store == GooglePlay;
}

// Works by exclusion: a store added to the enum counts as mobile until it is named here. Stripe
// has the value of DirectPay and is covered by it.
bool InAppPurchaseSettings::DetermineIsActiveStoreMobile() const {
    using enum IAP::Store;
    const auto store = Store();
    return store != Facebook && store != DirectPay && store != Steam && store != MicrosoftUWP;
}

std::string InAppPurchaseSettings::GameSku() const {
    // The label keeps its case: Google Play with the label "beta" gives "GOOGLE_PLAY-beta", and
    // without a label "GOOGLE_PLAY".
    return engine::ToUpper(ActiveStoreName()) + (GameSkuLabel.empty() ? "" : "-" + GameSkuLabel);
}

// Dev and the numbered smoke environments fall through to the smoke folder.
static const char* CatalogFolderOf(Environment environment) {
    if (environment == Environment::Production || environment == Environment::Local) return "";
    return environment == Environment::Staging ? "/staging" : "/smoke";
}

std::string InAppPurchaseSettings::CatalogUrl() const {
    // Local needs an IP as well. With one, the path starts at /iap/catalog/ on that host; with an
    // empty one the deployed host is used without a folder, as in production.
    const bool isLocal = Environment == IAP::Environment::Local && !LocalEnvironmentIp.empty();
    const std::string host = isLocal ? LocalEnvironmentIp + "/iap" : engine::DeploymentValue("PaymentsAssetHost");
    return "https://" + host + CatalogFolderOf(Environment) +
           engine::Format("/catalog/{0}/{1}", VantorAppId, CatalogFile());
}

static std::string WebStoreHostOf(Environment environment) {
    if (environment == Environment::Production) return engine::DeploymentValue("ProdWebStoreHost");
    return engine::DeploymentValue(environment == Environment::Staging ? "StagingWebStoreHost" : "DevWebStoreHost");
}

std::string InAppPurchaseSettings::VantorStoreBaseUrl() const {
    // A base that was set wins as it stands. Otherwise the app id is encoded, as it becomes part
    // of the path; without an id the address ends in the slash.
    if (const std::string& given = InAppPurchaseValues::VantorStoreBaseUrl; !given.empty()) return given;
    return "https://" + WebStoreHostOf(Environment) + "/" + engine::FormEncode(VantorAppId.value_or(""));
}

// Without a data directory there is no path either, and nothing is cached.
std::string InAppPurchaseSettings::GetCachedCatalogDefaultPath() {
    const std::filesystem::path directory = engine::files::DataDirectory();
    return directory.empty() ? "" : directory / "IAP" / "cachedCatalog.json";
}

std::string InAppPurchaseSettings::CachedCatalogPathOrDefault() const {
    return CachedCatalogFilePath.empty() ? GetCachedCatalogDefaultPath() : CachedCatalogFilePath;
}

RetrySchedule InAppPurchaseSettings::CatalogSchedule() const {
    return {CatalogMaxRetries, CatalogRetryInitialDelay, CatalogRetryIntervalMultiplier, CatalogMaxRetryDelay};
}

RetrySchedule InAppPurchaseSettings::StoreCatalogSchedule() const {
    return {StoreCatalogMaxRetries, StoreCatalogRetryInitialDelay, StoreCatalogRetryIntervalMultiplier,
            StoreCatalogMaxRetryDelay};
}

RetrySchedule InAppPurchaseSettings::StoreInitSchedule() const {
    return {StoreInitMaxRetries, StoreInitRetryInitialDelay, StoreInitRetryIntervalMultiplier, StoreInitMaxRetryDelay};
}

RetrySchedule InAppPurchaseSettings::IntroPricingEligibilitySchedule() const {
    return {SubscriptionIntroPricingEligibilityMaxRetry, SubscriptionIntroPricingEligibilityInitialDelay,
            SubscriptionIntroPricingEligibilityIntervalMultiplier, SubscriptionIntroPricingEligibilityMaxRetryDelay};
}

RetrySchedule InAppPurchaseSettings::CompleteTransactionSchedule() const {
    return {CompleteTransactionMaxRetries, CompleteTransactionRetryInitialDelay,
            CompleteTransactionRetryIntervalMultiplier, CompleteTransactionMaxRetryDelay};
}

RetrySchedule InAppPurchaseSettings::TransactionSchedule() const {
    return {TransactionMaxRetries, TransactionRetryInitialDelay, TransactionRetryIntervalMultiplier,
            TransactionMaxRetryDelay};
}

}    // namespace Vantor::Payments::IAP
