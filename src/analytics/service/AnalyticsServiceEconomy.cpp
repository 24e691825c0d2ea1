#include "analytics/service/AnalyticsService.h"
#include "engine/base/number_text.h"
#include "engine/base/saturating.h"
#include "engine/base/text.h"
#include "tracking/events/TelvoGameEvents.h"

namespace Vantor::Metrics::Analytics {

static constexpr std::string_view IsoCurrencies =
    "AED AFN ALL AMD ANG AOA ARS AUD AWG AZN BAM BBD BDT BGN BHD BIF BMD BND BOB BOV BRL BSD BTN BWP BYR BZD CAD "
    "CDF CHE CHF CHW CLF CLP CNY COP COU CRC CUC CUP CVE CZK DJF DKK DOP DZD EGP ERN ETB EUR FJD FKP GBP GEL GHS "
    "GIP GMD GNF GTQ GYD HKD HNL HRK HTG HUF IDR ILS INR IQD IRR ISK JMD JOD JPY KES KGS KHR KMF KPW KRW KWD KYD "
    "KZT LAK LBP LKR LRD LSL LYD MAD MDL MGA MKD MMK MNT MOP MRO MUR MVR MWK MXN MXV MYR MZN NAD NGN NIO NOK NPR "
    "NZD OMR PAB PEN PGK PHP PKR PLN PYG QAR RON RSD RUB RWF SAR SBD SCR SDG SEK SGD SHP SLL SOS SRD SSP STD SYP "
    "SZL THB TJS TMT TND TOP TRY TTD TWD TZS UAH UGX USD USN USS UYI UYU UZS VEF VND VUV WST XAF XAG XAU XBA XBB "
    "XBC XBD XCD XDR XFU XOF XPD XPF XPT XSU XTS XUA XXX YER ZAR ZMW CNH CNT GGP JEP IMP KID SLS PRB TVD BTC XBT ";

static bool CheckCurrency(std::string_view currency) {
    for (std::size_t at = 0; at < IsoCurrencies.size(); at += 4)
        if (IsoCurrencies.substr(at, 3) == currency) return true;
    return false;
}

bool AnalyticsService::OnSuccessfulPurchase(const SuccessfulPurchaseEventArgs& purchase) {
    using Preconditions::NotNullOrEmpty, Preconditions::True;
    const std::string& transactionId = purchase.TransactionInfo.TransactionId;
    const double price = purchase.PriceInLocalCurrency, amount = purchase.AmountOfGameCurrencyPurchased;
    return Perform(
        {CheckRunning("OnSuccessfulPurchase"),
         NotNullOrEmpty(transactionId,
                        "Transaction info or transaction Id has not been set during OnSuccessfulPurchase() call."),
         True(CheckCurrency(purchase.LocalCurrency),
              "Currency '{0}' is not correct during OnSuccessfulPurchase() call.", purchase.LocalCurrency),
         True(price > 0, "Local currency price '{0}' must be strictly positive.", price),
         NotNullOrEmpty(purchase.GameCurrency, "Game currency has not been set during OnSuccessfulPurchase() call."),
         True(amount > 0, "Amount of game currency '{0}' must be strictly positive.", amount),
         True(purchase.PriceInUSD > 0, "Product price '{0}' must be strictly positive.", purchase.PriceInUSD)},
        [&] {
            Observe(Tracking().LogPayment({.Amount1 = engine::ToWhole<std::int32_t>(amount),
                                           .Currency1 = purchase.GameCurrency,
                                           .Provider = Track::Provider::Android,
                                           .TransId = transactionId,
                                           .Amount2 = engine::ToWhole<std::int32_t>(price)}));
            _hooks->RaiseSuccessfulPurchase(purchase);
        });
}

std::optional<Track::Taxonomy> AnalyticsService::RetrieveCategories(const std::string& path) {
    using Preconditions::False, Preconditions::True;
    const Parameters halves = engine::Split(path, "@");
    if (!False(path.starts_with('@'), "Category should be set, even if there is an @feature name.") ||
        !True(halves.size() <= 2, "Category can contain only at most one '@featureName'."))
        return {};
    const std::string& categoryPath = halves.front();
    const Parameters pieces = engine::Split(categoryPath, "/");
    const auto piece = [&](std::size_t index) { return GetSafeParameter(pieces, index); };
    if (!False(categoryPath.empty(), "Non empty category should be provided.") ||
        !True(categoryPath.find('\\') == categoryPath.npos, "Category should be using '/' and not '\\'.") ||
        !True(piece(0).has_value(), "Non empty top category should be provided."))
        return {};
    return Track::Taxonomy{piece(0), piece(1), piece(2), piece(3),
                           halves.size() == 2 ? "@" + halves[1] : Track::OptionalText()};
}

static bool CheckPaidAmount(const GameEconomyActionEventArgs& action) {
    const bool isGiven = action.PaidAmountIfMixedSpend.has_value();
    if (action.GameEconomy == GameEconomy::MixedSpend)
        return Preconditions::True(isGiven, "paidAmountIfMixed should be set for GameEconomy.MixedSpend.");
    return Preconditions::False(isGiven, "paidAmountIfMixed can only be set for GameEconomy.MixedSpend.");
}

static Track::EconomyArgs EconomyCall(const GameEconomyActionEventArgs& action, const Track::Taxonomy& taxonomy) {
    const bool isPaid = action.GameEconomy == GameEconomy::Paid;
    const double paid = isPaid ? action.Amount : action.PaidAmountIfMixedSpend.value_or(0);
    const std::string flow = action.GameEconomy == GameEconomy::MixedSpend
                                 ? "mixed_spend"
                                 : std::string(isPaid ? "paid" : "free") + (action.Amount < 0 ? "_spend" : "_credit");
    return {.Amount1 = static_cast<double>(engine::ToWhole<std::int32_t>(action.Amount)),
            .Currency1 = action.Currency,
            .Taxonomy = taxonomy,
            .CurrencyFlow = flow,
            .Amount2 = paid,
            .Amount3 = action.Amount - paid,
            .TotalAmount = action.BalanceAfter};
}

static Track::TelvoGameEconomy EconomyEvent(const GameEconomyActionEventArgs& action, const Track::Taxonomy& taxonomy) {
    using engine::SaturatingAdd, engine::SaturatingSubtract;
    using Flow = Track::TelvoGameEconomy::ECurrencyFlow;
    const auto amount = engine::ToWhole<std::int64_t>(action.Amount);
    const auto after = engine::ToWhole<std::int64_t>(action.BalanceAfter);
    const auto paid = engine::ToWhole<std::int64_t>(action.PaidAmountIfMixedSpend.value_or(0));
    std::int64_t before = SaturatingSubtract(after, amount), paidBefore = 0, paidAfter = 0;

    Track::TelvoGameEconomy event;
    if (action.GameEconomy == GameEconomy::Paid) {
        event.SetGameCurrencyCategory("Paid");
        event.SetCurrencyFlow(Flow::Paid);
        paidBefore = before, paidAfter = after;
    } else if (action.GameEconomy == GameEconomy::MixedSpend) {
        event.SetGameCurrencyCategory("MixedSpend");
        event.SetCurrencyFlow(Flow::Mixed);
        if (paid > 0) before = SaturatingSubtract(SaturatingAdd(after, amount), paid);
        else paidBefore = SaturatingSubtract(0, paid);
    } else {
        event.SetGameCurrencyCategory("Free");
        event.SetCurrencyFlow(Flow::Free);
    }
    event.SetCurrency(action.Currency);
    event.SetAmount(amount);
    event.SetAction(taxonomy.Kingdom);
    event.SetSourceType(taxonomy.Phylum);
    event.SetSourceId(taxonomy.Class);
    event.SetPaidAmountIfMixedSpend(paid);
    event.SetAggregatePaidStartingBalance(paidBefore);
    event.SetAggregatePaidEndingBalance(paidAfter);
    event.SetAggregateTotalStartingBalance(before);
    event.SetAggregateTotalEndingBalance(after);
    return event;
}

bool AnalyticsService::OnGameEconomyAction(GameEconomyActionEventArgs action) {
    std::string& path = action.CategoryAndFeaturePath;
    if (!AllPass({CheckRunning("OnGameEconomyAction"),
                  Preconditions::True(action.BalanceAfter >= 0, "balanceAfter >= 0"),
                  Preconditions::NotNullOrEmpty(action.Currency, "Currency can't be null or empty."),
                  Preconditions::NotNullOrEmpty(path, "Category can't be null or empty.")}))
        return false;
    path = std::string(engine::Trim(path));
    const std::optional<Track::Taxonomy> taxonomy = RetrieveCategories(path);
    return Perform({taxonomy && CheckPaidAmount(action)}, [&] {
        if (_sampler->ShouldTrackGameEconomyAction(action.Currency, path)) {
            Observe(Tracking().LogEconomy(EconomyCall(action, *taxonomy)));
            engine::ReportIfFails(LogEvent(EconomyEvent(action, *taxonomy).ToTrackEvent()));
        }
        _hooks->RaiseGameEconomyAction(action);
    });
}

}    // namespace Vantor::Metrics::Analytics
