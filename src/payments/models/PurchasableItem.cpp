#include "payments/models/PurchasableItem.h"

#include <tuple>

#include "core_runtime/logging/PrintUtil.h"
#include "engine/base/format.h"
#include "payments/models/ProductConstants.h"
#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP {

PurchasableItem::PurchasableItem(const CatalogProduct& row, const std::optional<Impl::StoreProduct>& storeProduct)
    : ProductCode(row.ProductCode.value_or(""))
    , GameSkuId(row.GameSkuId)
    , Name(row.Name)
    , DisplayPrice(engine::Format(engine::Culture::EnUs(), "{0:C}", row.UsdAmount))
    , PriceAmount(row.UsdAmount)
    , Currency("USD")
    , ProductId(row.ProductId.value_or(""))
    , Type(row.Type)
    , Category(row.Category)
    , Priority(row.Priority)
    , Tags(row.Tags)
    , Metadata(row.Metadata.value_or(engine::ValueMap()))
    , Adjustments(row.Adjustments)
    , Subscription(row.Subscription)
    , BillingPeriod(row.BillingPeriod)
    , StoreInfo(storeProduct)
    , CatalogInfo(row) {
    if (!storeProduct) return;
    Name = storeProduct->Name;
    Description = storeProduct->Description;
    DisplayPrice = storeProduct->DisplayPrice.value_or("");
    PriceAmount = storeProduct->PriceAmount;
    Currency = storeProduct->Currency;
    ProductId = storeProduct->ProductId.value_or("");
}

std::shared_ptr<PurchasableItem> PurchasableItem::FromDictionary(const engine::ValueMap& map) {
    namespace Keys = ProductConstants;
    namespace Read = Impl::Read;
    const CatalogProduct sharedMembers = CatalogProduct::FromDictionary(map);    // catalogue rows have the same keys
    if (!sharedMembers.IsValid()) return nullptr;
    const auto item = std::make_shared<PurchasableItem>(sharedMembers);
    item->Description = Read::OptionalText(map, Keys::Description);
    item->DisplayPrice = Read::Text(map, Keys::DisplayPrice);
    item->PriceAmount = Read::AmountText(map, Keys::PriceAmount);
    item->Currency = Read::Text(map, Keys::Currency);
    const auto row = Read::Object(map, Keys::CatalogInfo);
    item->CatalogInfo = row ? std::optional(CatalogProduct::FromDictionary(*row)) : std::nullopt;
    if (const auto product = Read::Object(map, Keys::StoreInfo))
        item->StoreInfo = Impl::StoreProduct::FromDictionary(*product);
    return item;
}

engine::ValueMap PurchasableItem::ToDictionary() const {
    namespace Keys = ProductConstants;
    engine::ValueMap map{{Keys::ProductCode, ProductCode},
                         {Keys::ProductId, ProductId},
                         {Keys::Type, Type},
                         {Keys::GameSkuId, GameSkuId},
                         {Keys::Name, Name},
                         {Keys::Description, Description},
                         {Keys::DisplayPrice, DisplayPrice},
                         {Keys::PriceAmount, PriceAmount},
                         {Keys::Currency, Currency},
                         {Keys::Category, Category},
                         {Keys::Priority, Priority},
                         {Keys::Subscription, Subscription},
                         {Keys::Adjustments, Impl::ToMap(Adjustments)},
                         {Keys::Metadata, Metadata},
                         {Keys::Tags, Tags ? engine::Value(Impl::ToList(*Tags)) : engine::Value()}};
    if (BillingPeriod) map.Set(Keys::BillingPeriod, BillingPeriod->AsDictionary());
    if (CatalogInfo) map.Set(Keys::CatalogInfo, CatalogInfo->AsDictionary());
    if (StoreInfo) map.Set(Keys::StoreInfo, StoreInfo->ToDictionary());
    return map;
}

std::string PurchasableItem::ToString() const {
    using Core::Sorvel::PrintUtil::ConvertToString;
    return engine::Format(Impl::ProductLogFormat, ProductCode, ProductId, GameSkuId, Name, DisplayPrice, Type,
                          ConvertToString(Tags), ConvertToString(Adjustments), ConvertToString(Metadata));
}

bool PurchasableItem::operator==(const PurchasableItem& other) const {
    const auto compared = [](const PurchasableItem& item) {
        return std::tie(item.ProductCode, item.GameSkuId, item.Name, item.DisplayPrice, item.PriceAmount, item.Currency,
                        item.ProductId, item.Type, item.Priority, item.Subscription, item.Tags, item.Adjustments,
                        item.BillingPeriod);
    };
    return compared(*this) == compared(other) && Impl::ToJson(Metadata) == Impl::ToJson(other.Metadata);
}

}    // namespace Vantor::Payments::IAP
