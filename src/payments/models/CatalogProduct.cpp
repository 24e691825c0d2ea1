#include "payments/models/CatalogProduct.h"

#include "core_runtime/logging/PrintUtil.h"
#include "engine/base/format.h"
#include "payments/models/ProductConstants.h"
#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP {

static std::optional<std::string> ReadProductCode(const engine::ValueMap& map) {
    const engine::Value* code = map.Find(ProductConstants::ProductCode);
    if (!code || code->IsNone()) code = map.Find(ProductConstants::Id);
    if (!code || !code->Text()) return {};
    return *code->Text();
}

CatalogProduct CatalogProduct::FromDictionary(const engine::ValueMap& map) {
    namespace Keys = ProductConstants;
    namespace Read = Impl::Read;
    return {.ProductCode = ReadProductCode(map),
            .Name = Read::OptionalText(map, Keys::Name),
            .UsdAmount = Read::Amount(map, Keys::UsdAmount),
            .GameSkuId = Read::Int(map, Keys::GameSkuId),
            .ProductId = Read::OptionalText(map, Keys::ProductId),
            .Type = Read::OptionalText(map, Keys::Type),
            .Category = Read::OptionalText(map, Keys::Category),
            .ImageUrl = Read::OptionalText(map, Keys::ImageUrl),
            .Priority = Read::Int(map, Keys::Priority),
            .Tags = Read::Texts(map, Keys::Tags),
            .Metadata = Read::ObjectOrEmpty(map, Keys::Metadata),
            .Adjustments = Read::Longs(map, Keys::Adjustments),
            .Subscription = Read::Flag(map, Keys::Subscription),
            .BillingPeriod = IAP::BillingPeriod::FromDictionary(Read::ObjectOrEmpty(map, Keys::BillingPeriod))};
}

engine::ValueMap CatalogProduct::AsDictionary() const {
    namespace Keys = ProductConstants;
    engine::ValueMap map{{Keys::Name, Name},
                         {Keys::UsdAmount, UsdAmount.ToDouble()},
                         {Keys::GameSkuId, GameSkuId},
                         {Keys::ProductId, ProductId},
                         {Keys::Type, Type},
                         {Keys::Category, Category},
                         {Keys::ImageUrl, ImageUrl},
                         {Keys::Priority, Priority},
                         {Keys::ProductCode, ProductCode},
                         {Keys::Subscription, Subscription}};
    if (Tags) map.Set(Keys::Tags, Impl::ToList(*Tags));
    if (Metadata) map.Set(Keys::Metadata, *Metadata);
    if (!Adjustments.empty()) map.Set(Keys::Adjustments, Impl::ToMap(Adjustments));
    if (BillingPeriod) map.Set(Keys::BillingPeriod, BillingPeriod->AsDictionary());
    return map;
}

std::string CatalogProduct::ToString() const {
    using Core::Sorvel::PrintUtil::ConvertToString;
    return engine::Format(Impl::ProductLogFormat, ProductCode, ProductId, GameSkuId, Name, UsdAmount, Type,
                          ConvertToString(Tags), ConvertToString(Adjustments), ConvertToString(Metadata));
}

}    // namespace Vantor::Payments::IAP
