#include "web_api/requests/StoreRequests.h"

#include "engine/json/json.h"
#include "server_link/models/BuildInfo.h"
#include "shell/utils/Util.h"

namespace Tessaro {

FetchProductsRequest::FetchProductsRequest(const std::string& userId, bool isAlmostFreeActive)
    : BackendRequest(HttpMethod::Get, "npe/mobile_products.php") {
    constexpr int storeLayout = 2;
    AddClientOs();
    AddParameter("uid", userId);
    AddParameter("is_almost_free_active", isAlmostFreeActive);
    AddParameter("store_layout", storeLayout);
}

MobilePurchaseVerificationRequest::MobilePurchaseVerificationRequest()
    : BackendRequest(HttpMethod::Post, "npe/mobile_callback.php") {
    AddClientOs();
    AddVersionText();
    AddParameter("platform", BuildInfo::DeviceTypeStr());
}

void MobilePurchaseVerificationRequest::SetAndroidJson(const AndroidReceipt& receipt) {
    const engine::JsonMap<std::string> members{{"orderId", receipt.OrderId},
                                               {"packageName", receipt.PackageName},
                                               {"productId", receipt.ProductId},
                                               {"purchaseToken", receipt.PurchaseToken}};
    AddParameter("json", engine::WriteJson(members));
}

WebUrlBuilder PurchaseVerificationRequest::GetUrlBuilder(const std::string& baseUrl) const {
    return BackendRequest::GetUrlBuilder(baseUrl).AddParameter("route", "order_status/update");
}

WebUrlBuilder FraudCheckRequest::GetUrlBuilder(const std::string& baseUrl) const {
    const std::string time = std::to_string(Now()), hash = Util::Md5(Uid + time + Salt("FraudCheckSalt"));
    return BackendRequest::GetUrlBuilder(baseUrl).AddParameters({{"uid", Uid}, {"hash", hash}, {"time", time}});
}

PaymentInfoRequest::PaymentInfoRequest(const std::string& uid) : BackendRequest(HttpMethod::Get, "payment_info.php") {
    const std::string time = std::to_string(Now());
    AddParameter("time", time);
    AddParameter("uid", uid);
    AddParameter("hash", Util::Md5(uid + Salt("PaymentInfoSalt") + time));
}

CampaignStatusRequest::CampaignStatusRequest(const std::string& uid, const std::string& campaign)
    : BackendRequest(HttpMethod::Get, "npe/campaign_status.php") {
    AddParameter("uid", uid);
    AddParameter("campaign", campaign);
    AddClientOs();
    AddVersionText();
}

}    // namespace Tessaro
