#pragma once

namespace Vantor::Payments::IAP {

// The keys of products in catalogues and caches.
namespace ProductConstants {
inline constexpr const char *Id = "id", *ProductCode = "product_code", *ProductId = "product_id", *Type = "type",
                            *GameSkuId = "game_sku_id", *Name = "name", *Description = "description",
                            *DisplayPrice = "display_price", *PriceAmount = "price_amount", *Currency = "currency",
                            *Category = "category", *Priority = "priority", *Adjustments = "adjustments",
                            *Metadata = "metadata", *Tags = "tags", *CatalogInfo = "catalog_info",
                            *StoreInfo = "store_info", *UsdAmount = "usd_amount", *Subscription = "subscription",
                            *BillingPeriod = "billing_period", *ImageUrl = "icon_url";
}

namespace SubscriptionProductConstants {
inline constexpr const char *Duration = "duration", *UnitOfTime = "unit_of_time",
                            *IntroductoryPricing = "introductory_pricing", *IntroductoryPrice = "price",
                            *IntroductoryType = "type";
}

namespace ProductTypeConstants {
inline constexpr const char *Consumable = "consumable", *Subscription = "subscription", *Durable = "durable";
}

namespace Impl {
inline constexpr const char* ProductLogFormat = "[ProductCode={0}, ProductId={1}, GameSkuId={2}, Name={3}, Price={4}, "
                                                "Type={5}, Tags={6}, Adjustments={7}, Metadata={8}]";
}

}    // namespace Vantor::Payments::IAP
