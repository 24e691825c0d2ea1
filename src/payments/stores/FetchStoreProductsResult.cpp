#include "payments/stores/FetchStoreProductsResult.h"

#include "engine/base/format.h"
#include "engine/base/text.h"

namespace Vantor::Payments::IAP::Impl {

const engine::EnumNames& NamesOf(FetchStoreProductsError) {
    using enum FetchStoreProductsError;
    static const auto names =
        engine::MakeEnumNames<FetchStoreProductsError>({{EmptyResponse, "EmptyResponse"},
                                                        {InvalidResponse, "InvalidResponse"},
                                                        {CouldNotReachStore, "CouldNotReachStore"},
                                                        {InvalidRequest, "InvalidRequest"}});
    return names;
}

FetchStoreProductsResult::FetchStoreProductsResult(const std::vector<StoreProduct>& products) {
    for (const StoreProduct& product : products)
        (product.IsValid() ? StoreProducts : InvalidStoreProducts).push_back(product);
}

static std::string JoinedProducts(const std::vector<StoreProduct>& products) {
    std::vector<std::string> texts;
    for (const StoreProduct& product : products) texts.push_back(product.ToString());
    return engine::Join(texts, ", ");
}

std::string FetchStoreProductsResult::ToString() const {
    const std::string head = engine::Format("FetchStoreProductsResult: [ IsSuccessful = {0}", IsSuccessful());
    if (!IsSuccessful()) return head + ", ErrorInfo = " + ErrorInfo()->ToString() + " ]";
    return head + ", StoreProducts = [ " + JoinedProducts(StoreProducts) + " ], InvalidStoreProducts = [ " +
           JoinedProducts(InvalidStoreProducts) + " ] ]";
}

}    // namespace Vantor::Payments::IAP::Impl
