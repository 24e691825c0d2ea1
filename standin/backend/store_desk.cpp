#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/clock.h"
#include "standin/backend/office.h"
#include "standin/store/purchase_token.h"

namespace standin {
namespace {

enum Verdict { InvalidPurchase = 0, Approved = 1, AlreadyApproved = 2 };

constexpr std::pair<Shelf, const char*> PackageKeys[] = {
    {Shelf::Chips, "DEFAULT"},        {Shelf::Diamonds, "DIAMONDS"},          {Shelf::Wheels, "WHEEL"},
    {Shelf::ChipOffer, "CHIP_OFFER"}, {Shelf::AutoCampaign, "AUTO_CAMPAIGN"}, {Shelf::AlmostFree, "AlMOST_FREE"},
};

std::string PackageKey(Shelf shelf) {
    return std::ranges::find(PackageKeys, shelf, &std::pair<Shelf, const char*>::first)->second;
}

bool IsOffered(const Campaigns& campaigns, const Account& account, Shelf shelf) {
    if (account.taken.contains(PackageKey(shelf))) return false;
    if (shelf == Shelf::ChipOffer) return campaigns.chipOffer;
    if (shelf == Shelf::AutoCampaign) return campaigns.autoCampaign;
    return shelf != Shelf::AlmostFree || campaigns.almostFree;
}

Product AsSoldNow(const Campaigns& campaigns, Product product) {
    if (!campaigns.subPackage || product.shelf != Shelf::Chips) return product;
    product.formerAmount = product.amount;
    product.amount *= 2;
    return product;
}

Json CampaignOf(const Campaigns& campaigns, Shelf shelf) {
    if (shelf == Shelf::AutoCampaign || shelf == Shelf::AlmostFree)
        return {{"group_id", campaigns.group}, {"countdown", campaigns.countdown}};
    if (shelf == Shelf::Chips && campaigns.subPackage) return "DOUBLE_CHIPS";
    return shelf == Shelf::ChipOffer ? "CHIP_OFFER" : "DEFAULT";
}

// In per cent. The store shows it as a gain in amount; for an offer, the client computes the former price from it.
std::int64_t DiscountOf(const Product& product) {
    if (!product.formerAmount) return 0;
    const bool isInStore = product.shelf == Shelf::Chips || product.shelf == Shelf::Diamonds;
    return (product.amount - product.formerAmount) * 100 / (isInStore ? product.formerAmount : product.amount);
}

Json ProductRecord(const Campaigns& campaigns, const Product& product) {
    constexpr std::int64_t microsPerKurus = 10'000;
    const std::int64_t kurus = product.priceMicros / microsPerKurus;
    return {{"id", product.id},
            {"title", product.Title()},
            {"description", product.Title()},
            {"image", ""},
            {"url", ""},
            {"discount", std::to_string(DiscountOf(product))},
            {"interval", std::to_string(product.shelf == Shelf::Wheels ? 1 : product.amount)},
            {"old_interval", std::to_string(product.formerAmount)},
            {"campaign", CampaignOf(campaigns, product.shelf)},
            {"prices", {{"TRY", fmt::format("{}.{:02}", kurus / 100, kurus % 100)}}}};
}

WebAnswer Catalogue(Office& office, const WebRequest& request, Account& account) {
    const Campaigns& campaigns = office.options.campaigns;
    const bool wantsAlmostFree = request.Value("is_almost_free_active") == "true";
    Json packages = Json::object();
    for (const Product& product : office.options.products) {
        if (!IsOffered(campaigns, account, product.shelf)) continue;
        if (product.shelf == Shelf::AlmostFree && !wantsAlmostFree) continue;
        Json& package = packages[PackageKey(product.shelf)];
        package["products"].push_back(ProductRecord(campaigns, AsSoldNow(campaigns, product)));
        if (product.shelf == Shelf::ChipOffer) package["rules"] = {{"threshold", account.chips + 1}};
    }
    return WebAnswer::Of(packages);
}

WebAnswer ChipOfferStatus(Office& office, const WebRequest& request, Account& account) {
    const bool isAvailable = request.Value("campaign") == PackageKey(Shelf::ChipOffer) &&
                             IsOffered(office.options.campaigns, account, Shelf::ChipOffer);
    return WebAnswer::Of({{"isAvailable", isAvailable}, {"shouldRetry", false}, {"message", ""}});
}

WebAnswer FraudCheck(Office& office, const WebRequest& request, Account&) {
    if (!Office::IsSigned(request, request.Value("uid") + request.Value("time") + office.Salt("FraudCheckSalt")))
        return Office::WrongSignature();
    return {.body = office.options.fraudAnswer};
}

void Deliver(Office& office, Account& account, const Product& product) {
    const std::int64_t amount = AsSoldNow(office.options.campaigns, product).amount;
    office.book.Post(account, Currency::Money, -product.priceMicros, "purchase");
    account.lastPurchaseAt = engine::clock.UnixSeconds();
    if (product.shelf == Shelf::Wheels) return AddSpin(office, account, /*isSuper=*/true, static_cast<int>(amount));
    if (product.shelf == Shelf::Diamonds) return office.Credit(account, Currency::Diamonds, amount, "purchase");
    if (product.shelf != Shelf::Chips) account.taken.insert(PackageKey(product.shelf));
    EarnClubPoints(office, account, product, amount);
    office.Credit(account, Currency::Chips, amount, "purchase");
}

// What was paid is delivered, also when its campaign has ended since.
WebAnswer Verify(Office& office, Account& account, const PaidOrder& order, const std::string& token) {
    const auto answer = [](Verdict verdict, const char* message) {
        return WebAnswer::Of({{"status", verdict}, {"message", message}});
    };
    const auto product = std::ranges::find(office.options.products, order.productId, &Product::id);
    if (product == office.options.products.end()) return answer(InvalidPurchase, "Unknown product");
    if (!IsPaid(order, token)) return answer(InvalidPurchase, "Not paid");
    if (!office.book.Spend("order " + order.orderId)) return answer(AlreadyApproved, "Already approved");
    Deliver(office, account, *product);
    return answer(Approved, "Approved");
}

WebAnswer VerifyStorePurchase(Office& office, const WebRequest& request, Account& account) {
    const Json receipt = Json::parse(request.Value("json"));
    const PaidOrder order{receipt.at("orderId"), receipt.at("packageName"), receipt.at("productId")};
    return Verify(office, account, order, receipt.at("purchaseToken"));
}

WebAnswer VerifyFacebookPurchase(Office& office, const WebRequest& request, Account& account) {
    const PaidOrder order{request.Value("payment_id"), "facebook", request.Value("product_id")};
    return Verify(office, account, order, request.Value("signed_request"));
}

WebAnswer PaymentInfo(Office& office, const WebRequest& request, Account& account) {
    if (!Office::IsSigned(request, request.Value("uid") + office.Salt("PaymentInfoSalt") + request.Value("time")))
        return Office::WrongSignature();
    return WebAnswer::Of({{"uid", std::to_string(account.id)},
                          {"user_create_date", account.createdAt / 1000},
                          {"last_purchase_date", account.lastPurchaseAt}});
}

}    // namespace

void OpenStoreDesk(Office& office) {
    office.Route("GET", "npe/mobile_products.php", Catalogue);
    office.Route("GET", "npe/campaign_status.php", ChipOfferStatus);
    office.Route("POST", "fraud_check.php", FraudCheck);
    office.Route("POST", "npe/mobile_callback.php", VerifyStorePurchase);
    office.Route("POST", "npe/callback.php", VerifyFacebookPurchase);
    office.Route("GET", "payment_info.php", PaymentInfo);
}

}    // namespace standin
