/*
 * Holds the values that steer purchases, with their defaults, in one struct that both the builder
 * and the finished settings inherit. A game changes the fields of a Builder and calls Build, which
 * copies them into new settings; the methods there derive the store, names, addresses and
 * schedules from that copy. Changing the builder afterwards does not touch settings already built,
 * though objects held by shared pointers are the same in both.
 */
#pragma once
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core_runtime/platform/DeviceTypes.h"
#include "engine/base/date_time.h"
#include "payments/settings/Store.h"

namespace Vantor::Core::Platform {
// Forward declarations are enough in this header, since the types are used only by reference or
// through shared_ptr.
class DeviceInfoBase;
}
namespace Vantor::Core::Util {
class ThreadDispatcherBase;
}

namespace Vantor::Payments::IAP {

class ISimulatorStoreController;

// The first try comes at once; the waits grow from the initial delay by the multiplier, up to the longest.
struct RetrySchedule {
    // The order of the fields matters: the schedule methods fill them by position, and the two
    // delays share a type, so a swap would still compile.
    int MaxRetries;
    engine::TimeSpan InitialDelay;
    double IntervalMultiplier;
    engine::TimeSpan MaxDelay;
};

// What the settings and their builder have in common, with the defaults.
struct InAppPurchaseValues {
    using TimeSpan = engine::TimeSpan;
    // A real count, the largest int, and not a special mark: adding one to it would overflow.
    static constexpr int Endless = std::numeric_limits<int>::max();

    Core::Platform::Platform Platform = Core::Platform::Platform::Unknown;
    // The member hides the enum of the same name, so the type needs its IAP:: here and in derived
    // classes.
    IAP::Environment Environment = IAP::Environment::Production;
    int DevEnvironmentSlice = 1;
    std::string LocalEnvironmentIp = "127.0.0.1";
    // Unset and empty differ here: IsValid asks whether a value is set, not what it holds.
    std::optional<std::string> ClientSharedKey, GameVersion, DeveloperNamespace, FacebookAppId, FacebookToken,
        VantorAppId;
    std::string GooglePublicKey;    // with which the plug-in checks the signatures of purchases

    std::optional<StandaloneStore> StandaloneStoreOverride;
    std::optional<AndroidStore> AndroidStoreOverride;
    std::optional<WebStore> WebStoreOverride;
    std::vector<std::string> DirectPayVendors{DirectPayVendor::Stripe, DirectPayVendor::Braintree,
                                              DirectPayVendor::Free};
    bool DetectIrregularActivity = true;    // hands a hash of the user to the store
    // Becomes part of the SKU and thereby of the catalog file's name.
    std::string GameSkuLabel;
    bool IsMultiSku = false;
    bool InitializeInAppPurchaserOnConstruct = true;

    std::string CachedCatalogFilePath;
    std::string CachedCatalogPreferencesKey = "IAPCatalogCache";
    std::string PurchaseRequestsPreferencesKey = "IAPPurchaseRequestsCache";
    std::string PurchaseRequestsFileName = "purchase_requests.json";
    std::string PassthroughDataRepositoryFileKey = "passthrough_data_repository";
    bool UseUniversalCatalog = false;

    TimeSpan StoreInitTimeout = TimeSpan::FromSeconds(15);
    TimeSpan StoreFetchProductsTimeout = TimeSpan::FromSeconds(10);
    TimeSpan QuarnDataTimeout = TimeSpan::FromSeconds(2);
    TimeSpan CatalogTimeout = TimeSpan::FromSeconds(10);
    TimeSpan StoreCatalogTimeout = TimeSpan::FromSeconds(10);

    // The first delay is already the longest, so the waits stay at one second and the multiplier
    // has no effect.
    int CatalogMaxRetries = 3;
    TimeSpan CatalogRetryInitialDelay = TimeSpan::FromSeconds(1);
    double CatalogRetryIntervalMultiplier = 2;
    TimeSpan CatalogMaxRetryDelay = TimeSpan::FromSeconds(1);

    // Three retries wait 5, 10 and 20 seconds, so the limit of a minute is not reached.
    int StoreCatalogMaxRetries = 3;
    TimeSpan StoreCatalogRetryInitialDelay = TimeSpan::FromSeconds(5);
    double StoreCatalogRetryIntervalMultiplier = 2;
    TimeSpan StoreCatalogMaxRetryDelay = TimeSpan::FromMinutes(1);

    // The waits double from 1 to 256 seconds; the next would be 512 and is cut to 300, where they
    // stay.
    int StoreInitMaxRetries = Endless;
    TimeSpan StoreInitRetryInitialDelay = TimeSpan::FromSeconds(1);
    double StoreInitRetryIntervalMultiplier = 2;
    TimeSpan StoreInitMaxRetryDelay = TimeSpan::FromMinutes(5);

    TimeSpan RefreshCatalogInitialDelay = TimeSpan::FromSeconds(1);
    double RefreshCatalogIntervalMultiplier = 2;
    TimeSpan RefreshCatalogMaxDelay = TimeSpan::FromMinutes(5);    // also the wait after a success

    // Two retries wait 5 and 10 seconds, the second just at the limit.
    int SubscriptionIntroPricingEligibilityMaxRetry = 2;
    TimeSpan SubscriptionIntroPricingEligibilityInitialDelay = TimeSpan::FromSeconds(5);
    double SubscriptionIntroPricingEligibilityIntervalMultiplier = 2;
    TimeSpan SubscriptionIntroPricingEligibilityMaxRetryDelay = TimeSpan::FromSeconds(10);

    int MakeWebPurchaseMaxRetries = 3;
    TimeSpan MakeWebPurchaseInitialDelay = TimeSpan::FromSeconds(1);
    double MakeWebPurchaseRetryIntervalMultiplier = 2;
    TimeSpan MakeWebPurchaseMaxRetryDelay = TimeSpan::FromMinutes(1);

    // Waits of 60, 120, 240, 480 and 960 ms, then five of 1000: ten retries wait 6.86 seconds in
    // all.
    int CompleteTransactionMaxRetries = 10;
    TimeSpan CompleteTransactionRetryInitialDelay = TimeSpan::FromMilliseconds(60);
    double CompleteTransactionRetryIntervalMultiplier = 2;
    TimeSpan CompleteTransactionMaxRetryDelay = TimeSpan::FromSeconds(1);

    // Waits of 60, 120 and 240 seconds, then 97 of 300: about 8.2 hours in all.
    int TransactionMaxRetries = 100;
    TimeSpan TransactionRetryInitialDelay = TimeSpan::FromSeconds(60);
    double TransactionRetryIntervalMultiplier = 2;
    TimeSpan TransactionMaxRetryDelay = TimeSpan::FromMinutes(5);

    int FetchUnconsumedInitMaxRetries = 4;
    TimeSpan FetchUnconsumedRetryInitialDelay = TimeSpan::FromSeconds(1);
    double FetchUnconsumedRetryIntervalMultiplier = 2;
    TimeSpan FetchUnconsumedMaxRetryDelay = TimeSpan::FromMinutes(5);

    int ConsumeInitMaxRetries = Endless;
    TimeSpan ConsumeRetryInitialDelay = TimeSpan::FromSeconds(1);
    double ConsumeRetryIntervalMultiplier = 2;
    TimeSpan ConsumeMaxRetryDelay = TimeSpan::FromMinutes(5);

    std::shared_ptr<Core::Util::ThreadDispatcherBase> ThreadDispatcher;    // runs what follows a delay or timeout
    TimeSpan ScreenResultCacheTime = TimeSpan::Max();
    std::string ScreenResultCacheFilePath;

    std::string InitialWebCurrency = "USD", InitialWebLocale = "en_US", InitialWebCountry = "US";
    std::string StaticFilesRootUrl;
    bool IsEmailRequired = false, IsZipRequired = false;
    std::string DirectPayIconUrl;
    std::string VantorStoreBaseUrl;    // empty: the one of the environment

    std::shared_ptr<ISimulatorStoreController> SimulatorStoreController;
};

// The game sets these before it makes the purchaser, which only reads them.
class InAppPurchaseSettings : public InAppPurchaseValues {
public:
    struct Builder : InAppPurchaseValues {
        Builder();
        explicit Builder(const Core::Platform::DeviceInfoBase& deviceInfo);
        // Leaves the local and development servers, IsMultiSku, StoreInitMaxRetries and the schedules of unconsumed
        // purchases at their defaults.
        explicit Builder(const InAppPurchaseSettings& settings);

        std::shared_ptr<InAppPurchaseSettings> Build() const { return std::make_shared<InAppPurchaseSettings>(*this); }
    };

    explicit InAppPurchaseSettings(const Builder& builder) : InAppPurchaseValues(builder) {}
    // Derived classes may override DetermineStore, so deletion through this class must reach their
    // destructors.
    virtual ~InAppPurchaseSettings() = default;

    // Not among the shared values, so the builder neither sets nor copies it; it is set on the
    // built settings.
    std::optional<std::string> StripeAppId;

    // Google Play or Amazon, whatever the values are: only a derived class can choose a store that takes no money.
    virtual IAP::Store DetermineStore() const;
    // Hides the enum Store inside the class, hence IAP::Store elsewhere. The SKU and the catalog
    // address get their store through this call, so an override of DetermineStore reaches them
    // too.
    IAP::Store Store() const { return DetermineStore(); }
    std::string ActiveStoreName() const { return StoreName(Store()); }
    bool SendMetadataOnlyInInitialize() const;
    bool DetermineIsActiveStoreMobile() const;
    bool IsActiveStoreMobile() const { return DetermineIsActiveStoreMobile(); }
    bool IsValid() const { return GameVersion && ClientSharedKey; }

    std::string GameSku() const;
    std::string CatalogFile() const { return GameSku() + ".json"; }
    std::string CatalogUrl() const;
    // Hides the inherited field of that name, which has to be written
    // InAppPurchaseValues::VantorStoreBaseUrl in this class.
    std::string VantorStoreBaseUrl() const;
    // An empty text brings back the address worked out from the environment.
    void SetVantorStoreBaseUrl(std::string url) { InAppPurchaseValues::VantorStoreBaseUrl = std::move(url); }
    // Static because the builder needs it before there are settings.
    static std::string GetCachedCatalogDefaultPath();
    std::string CachedCatalogPathOrDefault() const;

    RetrySchedule CatalogSchedule() const;
    RetrySchedule StoreCatalogSchedule() const;
    RetrySchedule StoreInitSchedule() const;
    RetrySchedule IntroPricingEligibilitySchedule() const;
    RetrySchedule CompleteTransactionSchedule() const;
    RetrySchedule TransactionSchedule() const;
};

}    // namespace Vantor::Payments::IAP
