#include "payments/purchaser/InAppPurchaser.h"

#include <algorithm>

#include "core_runtime/util/TimeUtil.h"
#include "engine/assets/assets.h"
#include "engine/base/guid.h"
#include "payments/storage/PassthroughDataRepository.h"
#include "payments/stores/CreateStore.h"
#include "payments/support/PackageInfo.h"
#include "payments/support/RetryHelper.h"
#include "sdk_services/common/ServiceClientBase.h"

namespace Vantor::Payments::IAP::Impl {

using ItemsStatus = PurchasableItemsStatus;

static std::shared_ptr<IPassthroughDataRepository> OpenRepository(const PurchaserParts& parts) {
    const InAppPurchaseSettings& settings = *parts.Settings;
    const bool usesFiles = FileIOService::IsSupported() && !parts.ForceInMemoryStorage;
    std::shared_ptr<IOServiceBase> storage;
    if (usesFiles) storage = std::make_shared<FileIOService>("");
    else storage = std::make_shared<PreferencesIOService>("", parts.Preferences);
    PurchaseRequestLegacySerializer legacy(
        storage, usesFiles ? settings.PurchaseRequestsFileName : settings.PurchaseRequestsPreferencesKey);
    return std::make_shared<PassthroughDataRepository>(storage, settings.PassthroughDataRepositoryFileKey, &legacy);
}

std::optional<std::string> InAppPurchaser::FindResource(const std::string& path) {
    return engine::FindTextResource(path);
}

std::shared_ptr<InAppPurchaser> InAppPurchaser::CreateWithCatalogFromFile(PurchaserParts parts,
                                                                          const std::string& directory,
                                                                          const ResourceFinder& finder) {
    const std::string file = directory + "/" + parts.Settings->CatalogFile();
    const std::string text = finder(file.substr(0, file.rfind('.'))).value_or("");
    return text.empty() ? Create(std::move(parts), std::nullopt) : CreateWithCatalogJSON(std::move(parts), text);
}

std::shared_ptr<InAppPurchaser> InAppPurchaser::CreateWithCatalogJSON(PurchaserParts parts,
                                                                      const std::string& catalogJson) {
    const FetchCatalogProductsResult parsed = parts.CatalogService->ParseProducts(catalogJson, /*result=*/nullptr);
    if (!parsed.IsSuccessful()) return Create(std::move(parts), std::nullopt);
    CachedCatalog catalog{.CatalogTimestamp = parsed.CatalogTimestamp.ToUtc()};    // as in the cache, in UTC
    for (const CatalogProduct& row : parsed.CatalogProducts)
        catalog.Items.push_back(std::make_shared<PurchasableItem>(row));
    return Create(std::move(parts), std::move(catalog));
}

std::shared_ptr<InAppPurchaser> InAppPurchaser::Create(PurchaserParts parts,
                                                       std::optional<CachedCatalog> initialCatalog) {
    const auto purchaser = std::make_shared<InAppPurchaser>(std::move(parts), std::move(initialCatalog));
    if (purchaser->Settings().InitializeInAppPurchaserOnConstruct) engine::ReportIfFails(purchaser->Initialize());
    return purchaser;
}

InAppPurchaser::InAppPurchaser(PurchaserParts parts, std::optional<CachedCatalog> initialCatalog)
    : _sessionId(SessionIDPrefex + engine::Guid::Random().ToText())
    , _catalogSerializer(parts.CatalogSerializer)
    , _serviceClient(parts.ServiceClient)
    , _initialCatalog(std::move(initialCatalog))
    , _context{.Purchaser = *this,
               .PurchaseService = parts.PurchaseService,
               .Settings = parts.Settings,
               .PassthroughDataRepository = OpenRepository(parts),
               .CatalogService = parts.CatalogService,
               .Telemetry = Telemetry(parts.TrackService)}
    , _store(CreateStore(_context))
    , _storeInitRetryer(std::make_shared<RetryHelper<PlainResult>>(
          [this] { return InitializeStore(); }, Settings().StoreInitSchedule(), Settings().ThreadDispatcher))
    , _onCompletionSubscribed(PurchaseCompleted.Subscribed.Subscribe([this] { OnCompletionSubscribed(); })) {}

InAppPurchaser::~InAppPurchaser() { InAppPurchaser::Dispose(); }

void InAppPurchaser::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    EndTasks();
    _refreshCancelSource.Cancel();
    _storeInitRetryer->Cancel();
    _transactionCompleteRetryer.reset();
    _store->Dispose();
    if (OverrideStore) OverrideStore->Dispose();
}

void InAppPurchaser::OnResume() {
    if (IsStoreInitialized() && !_isDisposed) ActiveStore().OnResume();
}

engine::Task<PlainResult> InAppPurchaser::Initialize() {
    if (_storeInit) return _storeInit->Task();
    _storeInit.emplace();
    _webCurrency = Settings().InitialWebCurrency;
    _webLocale = Settings().InitialWebLocale;
    _webCountry = Settings().InitialWebCountry;
    CountInitialization("started");
    PopulateCatalog(ChooseInitialCatalog(), ItemsStatus::CatalogAndStoreProductsNotFetched);
    engine::ReportIfFails(BeginStoreInitialization());
    engine::ReportIfFails(FetchProducts());
    return _storeInit->Task();
}

void InAppPurchaser::CountInitialization(const char* phylum, std::optional<std::string> reason) const {
    Track(Counts::Initialize, {.Phylum = phylum,
                               .Class = PackageInfo::PackageVersion,
                               .Family = Settings().GameVersion,
                               .Genus = std::move(reason),
                               .Milestone = _sessionId});
}

CachedCatalog InAppPurchaser::ChooseInitialCatalog() const {
    const auto dateOf = [](const CachedCatalog& catalog) {
        return catalog.CatalogTimestamp.ToText("G", engine::Culture::Current());
    };
    const CachedCatalog cached = _catalogSerializer->Load().GetValueOrDefaultOnError();
    const bool hasResource = _initialCatalog && _initialCatalog->IsUsable();
    const bool takesResource =
        hasResource && (!cached.IsUsable() || _initialCatalog->CatalogTimestamp > cached.CatalogTimestamp);

    Count count{.Phylum = "load", .Class = hasResource ? "default_only" : "no_catalog", .Milestone = _sessionId};
    if (hasResource) count.Family = dateOf(*_initialCatalog);
    if (cached.IsUsable()) {
        count.Class = takesResource ? "default_selected" : "cached_selected";
        count.Family = count.Family.value_or("<none>");
        count.Genus = dateOf(cached);
    }
    Track(Counts::InitialCatalog, count);
    if (takesResource) return *_initialCatalog;
    return cached.IsUsable() ? cached : CachedCatalog();
}

void InAppPurchaser::PopulateCatalog(const CachedCatalog& catalog, ItemsStatus status) {
    const auto oldItems = _itemsStatus ? std::optional(_items) : std::nullopt;
    _items.clear();
    _itemsByProductCode.clear();
    _itemsByProductId.clear();
    for (const auto& item : catalog.Items) {
        if (!item || _itemsByProductCode.contains(item->ProductCode) || _itemsByProductId.contains(item->ProductId))
            continue;
        _items.push_back(item);
        _itemsByProductCode[item->ProductCode] = _itemsByProductId[item->ProductId] = item;
    }
    _itemsStatus = status;
    _catalogTimestamp = catalog.CatalogTimestamp;

    const PlainResult saved = _catalogSerializer->Save(catalog);
    Track(Counts::CatalogCache, {.Phylum = "save",
                                 .Class = Core::Util::TextOf(saved.IsSuccessful()),
                                 .Family = Core::Util::TextOf(saved.ErrorInfo()),
                                 .Milestone = _sessionId});
    if (!_isDisposed) RaiseCatalogUpdated({oldItems, _items, status});
}

engine::Task<> InAppPurchaser::BeginStoreInitialization() {
    if (_isDisposed) co_return;
    if (_serviceClient) {
        co_await _serviceClient->WaitForReady();
        if (!_serviceClient->HasUserAuth()) co_return;
    }
    CountInitialization("store_started");
    const auto outcome = _storeInitRetryer->RunTask();
    co_await Ended(outcome);
    if (!Succeeded(outcome)) CountInitialization("failed", "Max retries");
    _storeInit->SetResult(Succeeded(outcome) ? PlainResult() : Failed("store initization failed"));
}

engine::Task<PlainResult> InAppPurchaser::InitializeStore() {
    const auto attempt = Started([this] { return ActiveStore().Initialize(); });
    co_await Ended(attempt);
    if (!Succeeded(attempt)) {
        CountInitialization("failed", FailureMessage(attempt));
        co_return attempt.Result();    // throws on a fault or a cancellation
    }
    CountInitialization("succeed");
    if (ActiveStore().CanAccessInflightPurchases()) ActiveStore().PruneNonInflightPassthroughData();
    ActiveStore().PostInitialize();
    co_return PlainResult();
}

engine::Task<InAppPurchaser::Readiness> InAppPurchaser::WaitForStore() {
    const auto initialized = InTime(_storeInit->Task(), Settings().StoreInitTimeout, Settings());
    co_await Ended(initialized);
    if (!initialized.IsCompleted()) co_return Readiness::TimedOut;
    co_return initialized.Result().IsSuccessful() ? Readiness::Ready : Readiness::Failed;
}

void InAppPurchaser::OnStoreConnected() {
    _storeInitRetryer->ForceRetryNow();
    OnResume();    // an answer may have been lost with the connection
    engine::ReportIfFails(FinishTaken({}));
}

engine::Task<FetchProductsResult> InAppPurchaser::FetchProducts() {
    _storeInitRetryer->ForceRetryNow();
    return FetchProductsInternal(Settings().RefreshCatalogInitialDelay);
}

engine::Task<FetchProductsResult> InAppPurchaser::FetchProductsInternal(engine::TimeSpan currentDelay) {
    constexpr auto notInitialized = FetchProductsError::NotInitialized;
    if (_isDisposed) co_return FetchProductsResult(notInitialized, "Unable to Fetch Products. IAP SDK was Disposed.");
    if (!_storeInit)
        co_return FetchProductsResult(notInitialized, "Unable to Fetch Products. InAppPurchaser was not initialized.");
    _refreshCancelSource.Cancel();
    Track(Counts::GetProducts, {.Phylum = "started", .Milestone = _sessionId});

    const Readiness readiness = co_await WaitForStore();
    if (readiness != Readiness::Ready) {
        const char* reason = readiness == Readiness::TimedOut ? "store_init_timed_out" : "store_init_failed";
        Track(Counts::GetProducts, {.Phylum = "failed", .Class = reason, .Milestone = _sessionId});
        engine::ReportIfFails(KickOffCatalogRefresh(currentDelay, /*succeeded=*/false));
        co_return FetchProductsResult(_items, {}, ItemsStatus::CatalogAndStoreProductsNotFetched);
    }

    const auto fetch = Started([this] { return ActiveStore().FetchProducts(); });
    co_await Ended(fetch);
    engine::ReportIfFails(KickOffCatalogRefresh(currentDelay, Succeeded(fetch)));
    if (!Succeeded(fetch)) co_return FetchProductsResult(_items, {}, ReportFailedFetch(fetch));
    const FetchProductsResult& fetched = fetch.Result();
    PopulateCatalog({fetched.PurchasableItems, Core::Util::TimeUtil::CurrentDateTime()}, fetched.Status);
    co_return FetchProductsResult(_items, fetched.InvalidProductIds, fetched.Status);
}

ItemsStatus InAppPurchaser::ReportFailedFetch(const engine::Task<FetchProductsResult>& fetch) const {
    if (!fetch.IsCompleted()) {
        Track(Counts::GetProducts,
              {.Phylum = "failed", .Class = "store_products_exception", .Family = FaultMessage(fetch)});
        return ItemsStatus::Unknown;
    }
    const auto error = fetch.Result().ErrorInfo();
    Track(Counts::GetProducts, {.Phylum = "failed",
                                .Class = "store_products_error",
                                .Family = engine::EnumName(error->Error),
                                .Genus = error->Message});
    switch (error->Error) {
        case FetchProductsError::NotInitialized:
        case FetchProductsError::FetchingProductsAlreadyInProgress:
        case FetchProductsError::FetchCatalogFailed: return ItemsStatus::CatalogAndStoreProductsNotFetched;
        case FetchProductsError::FetchStoreProductsFailed: return ItemsStatus::StoreProductsNotFetched;
    }
    return ItemsStatus::Unknown;
}

engine::Task<> InAppPurchaser::KickOffCatalogRefresh(engine::TimeSpan currentDelay, bool succeeded) {
    const InAppPurchaseSettings& settings = Settings();
    const auto wait = succeeded ? settings.RefreshCatalogMaxDelay : currentDelay;
    const auto nextDelay =
        succeeded ? settings.RefreshCatalogInitialDelay
                  : std::min(currentDelay * settings.RefreshCatalogIntervalMultiplier, settings.RefreshCatalogMaxDelay);
    std::exchange(_refreshCancelSource, {}).Cancel();
    const auto token = _refreshCancelSource.Token();
    // A store that starts late is asked for its prices at once.
    if (const auto start = _storeInit->Task(); !start.IsDone()) co_await Ended(InTime(start, wait, settings));
    else co_await Core::Tasks::TaskUtil::Delay(wait, token, settings.ThreadDispatcher);
    if (!token.IsCancelled())
        engine::ReportIfFails(FetchProductsInternal(nextDelay));    // perhaps cancelled right after the wait
}

}    // namespace Vantor::Payments::IAP::Impl
