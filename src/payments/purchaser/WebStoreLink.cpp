#include "payments/purchaser/WebStoreLink.h"

#include "engine/base/errors.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"

namespace Vantor::Payments::IAP::Impl {

WebStoreLink::WebStoreLink(const std::string& deepLink) {
    std::string reason = "the deep link is no whole address";
    const auto uri = engine::Uri::Parse(deepLink, &reason);
    if (!uri || !uri->isAbsolute) throw engine::FormatError(reason);
    _query = uri->QueryPairs();
}

std::string WebStoreLink::Parameter(const std::string& name) const {
    for (const auto& [key, value] : _query)
        if (key == name) return engine::Trim(value).empty() ? "" : value;
    return "";
}

std::string WebStoreLink::For(const std::string& baseUrl, const Buyer& buyer) const {
    decltype(_query) query{{"tv", Parameter("tv")}, {"duuid", Parameter("duuid")}, {"token", buyer.Token}};
    if (buyer.PlayerId) query.emplace_back("player_id", *buyer.PlayerId);
    if (!buyer.Currency.empty()) query.emplace_back("currency", buyer.Currency);
    if (!buyer.Country.empty()) query.emplace_back("country_of_purchase", buyer.Country);
    if (buyer.Locale) query.emplace_back("locale", *buyer.Locale);
    for (const auto& pair : _query)
        if (pair.first.starts_with("utm_") || pair.first.starts_with("meta")) query.push_back(pair);
    return baseUrl + "?" + engine::EncodeForm(query);
}

}    // namespace Vantor::Payments::IAP::Impl
