#include "payments/purchaser/WebStoreLink.h"

#include "core_runtime/util/HttpUtility.h"
#include "engine/base/errors.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"

namespace Vantor::Payments::IAP::Impl {

WebStoreLink::WebStoreLink(const std::string& deepLink) {
    std::string reason = "the deep link is no whole address";
    const auto uri = engine::Uri::Parse(deepLink, &reason);
    if (!uri || !uri->isAbsolute) throw engine::FormatError(reason);
    _query = Core::Util::HttpUtility::ParseQueryString(uri->query);
}

std::string WebStoreLink::Parameter(const std::string& name) const {
    const std::string value = _query.Get(name).value_or("");
    return engine::Trim(value).empty() ? "" : value;
}

std::string WebStoreLink::For(const std::string& baseUrl, const Buyer& buyer) const {
    std::vector<std::pair<std::string, std::string>> query{
        {"tv", Parameter("tv")}, {"duuid", Parameter("duuid")}, {"token", buyer.Token}};
    if (buyer.PlayerId) query.emplace_back("player_id", *buyer.PlayerId);
    if (!buyer.Currency.empty()) query.emplace_back("currency", buyer.Currency);
    if (!buyer.Country.empty()) query.emplace_back("country_of_purchase", buyer.Country);
    if (buyer.Locale) query.emplace_back("locale", *buyer.Locale);
    for (const auto& [name, values] : _query)
        if (name && (name->starts_with("utm_") || name->starts_with("meta")))
            query.emplace_back(*name, engine::Join(values, ","));
    return baseUrl + "?" + engine::EncodeForm(query);
}

}    // namespace Vantor::Payments::IAP::Impl
