#include "payments/catalog/CatalogService.h"

#include "core_runtime/net/WebClientBase.h"
#include "core_runtime/results/MultiPreconditions.h"
#include "core_runtime/util/CollectionsUtil.h"
#include "core_runtime/util/TimeUtil.h"
#include "engine/base/bytes.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "payments/models/Reading.h"
#include "payments/support/RetryHelper.h"

namespace Vantor::Payments::IAP::Impl {

using Core::Net::WebResult;

CatalogService::CatalogService(std::shared_ptr<Core::Net::WebClientBase> webClient, std::string url,
                               engine::TimeSpan timeout, std::optional<std::string> sharedKey,
                               std::shared_ptr<const InAppPurchaseSettings> inAppPurchaseSettings)
    : _webClient(std::move(webClient))
    , _inAppPurchaseSettings(std::move(inAppPurchaseSettings))
    , _url(std::move(url))
    , _timeout(timeout)
    , _sharedKey(std::move(sharedKey)) {}

// Without headers and bodies, which are not for logs.
static std::string DownloadText(const WebResult& download) {
    return download.IsSuccessful() ? "Success" : download.ErrorInfo()->Message;
}

engine::Task<FetchCatalogProductsResult> CatalogService::FetchProducts() {
    std::optional<RetryHelper<WebResult>> retrier;
    const auto attempt = [&] {
        const auto request = _webClient->CreateRequest(Core::Net::WebMethod::Get, _url);
        if (!request) {
            retrier->Stop();
            return Finished(WebResult(/*request=*/nullptr, /*response=*/nullptr, /*isRetryable=*/false,
                                      Core::Net::WebError::UnknownError, "The web client has been disposed"));
        }
        request->SetTimeoutTimeSpan(_timeout);
        return request->Send();
    };
    retrier.emplace(attempt, _inAppPurchaseSettings->CatalogSchedule(), _inAppPurchaseSettings->ThreadDispatcher);
    const WebResult download = co_await retrier->RunTask();
    if (download.IsSuccessful()) co_return ParseProducts(download.Response ? download.Response->Text() : "", &download);
    co_return FetchCatalogProductsResult(
        FetchCatalogProductsError::RequestFailed,
        engine::Format("Web request Error downloading the catalog at: {0}. Result={1}, code=s3_catalog_failure, "
                       "category=s3_request_failed",
                       _url, DownloadText(download)),
        download.ErrorInfo());
}

FetchCatalogProductsResult CatalogService::ParseProducts(const std::string& strResponse, const WebResult* result) {
    using enum FetchCatalogProductsError;
    namespace Collections = Core::Util::CollectionsUtil;
    if (strResponse.empty())
        return FetchCatalogProductsResult(
            EmptyResponse, engine::Format("Catalog response is empty. Check S3 content at: {0}. Result={1}, "
                                          "code=s3_catalog_failure, category=s3_response_null_or_empty",
                                          _url, result ? DownloadText(*result) : ""));
    const auto document = Read::Parse(strResponse);
    if (!document)
        return FetchCatalogProductsResult(InvalidResponse,
                                          engine::Format("Could not parse the catalog response. strResponse={0}, "
                                                         "code=s3_catalog_failure, category=s3_catalog_invalid",
                                                         strResponse));

    const auto rows = Collections::GetList(*document, "catalog", std::make_shared<engine::ValueList>());
    const auto verified = VerifyCatalog(ToJson(rows), Read::OptionalText(*document, "digest"), _sharedKey);
    if (!verified.IsSuccessful()) return FetchCatalogProductsResult(InvalidDigest, verified.ErrorInfo()->Message);

    auto products = ReadValidRows(Read::ObjectsOrEmpty(*document, "catalog"));
    if (products.empty()) return FetchCatalogProductsResult(NoProducts);
    const auto seconds = Collections::GetNullableLong(*document, "generatedTimestamp");
    namespace Time = Core::Util::TimeUtil;
    return {std::move(products),
            seconds ? Time::TimestampToDateTime(static_cast<double>(*seconds)) : Time::CurrentDateTime()};
}

PlainResult CatalogService::VerifyCatalog(const std::string& data, const std::optional<std::string>& digest,
                                          const std::optional<std::string>& key) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNullOrEmpty(data, "data");
    checks.NotNull(digest, "digest");
    checks.NotNull(key, "key");
    if (!checks.IsSuccessful()) return Failed(checks.ErrorMessage());
    if (engine::EqualsIgnoringCase(engine::HmacSha256(*key, data), *digest)) return {};
    // The right digest stays out of the text: with it, whoever forged the data could sign it.
    return PlainResult::Error(
        FetchCatalogProductsError::InvalidDigest,
        engine::Format("Invalid catalog digest. code=s3_catalog_failure category=s3_catalog_invalid_digest digest={0}",
                       digest));
}

}    // namespace Vantor::Payments::IAP::Impl
