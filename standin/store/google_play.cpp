/*
 * Plays the native side of a billing plug-in. The constructor registers a proxy whose methods turn
 * native calls into Call records; Handle logs each one and picks the work by method name, and
 * answers go back as JSON through Send, on the channel they belong to. Orders stay in _held from
 * Hold until Consume, and Hold, Approve and Consume save them to the file that Load reads at
 * construction. A purchase gets its outcome from the script, from whoever is behind `ask` by way
 * of Decide, or is simply bought.
 */
#include "standin/store/google_play.h"

#include <algorithm>
#include <cstdio>
#include <nlohmann/json.hpp>

#include "engine/base/bytes.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/base/guid.h"
#include "engine/base/text.h"
#include "engine/device/bridge.h"
#include "engine/storage/files.h"
#include "standin/backend/products.h"
#include "standin/plugin_answer.h"
#include "standin/wire/json.h"

namespace standin {

namespace {

constexpr const char *PluginName = "GooglePlayBillingBridge", *PackageName = "com.example.okey";
constexpr std::int64_t DefaultPriceMicros = 19'990'000;
// These go into RESULT_CODE, apart from the PlayResponse in RESPONSE_CODE: here -1 is the success.
constexpr int ActivityOk = -1, ActivityCancelled = 0;
enum PlayResponse {
    Disconnected = -1,
    Ok = 0,
    UserCancelled = 1,
    Unavailable = 3,
    DeveloperError = 5,
    GeneralError = 6,
    AlreadyOwned = 7,
    NotOwned = 8
};
constexpr int StatePurchased = 1, StatePending = 2;
constexpr int LogDisconnected = 10011, LogReconnected = 10012;

// Only a paid order has a token that the backend accepts.
std::string TokenOf(const GooglePlay::Order& order) {
    return order.isPaid ? PurchaseToken(order.ids) : "pending." + order.ids.orderId;
}

// The token depends on isPaid, so the receipt of a pending order changes once it is approved.
std::string ReceiptOf(const GooglePlay::Order& order) {
    return Json{{"orderId", order.ids.orderId},
                {"packageName", order.ids.packageName},
                {"productId", order.ids.productId},
                {"purchaseTime", order.time},
                {"purchaseToken", TokenOf(order)}}
        .dump();
}

// Made from the whole receipt, so it changes along with the token and must be computed anew after
// an approval.
std::string SignatureOf(const GooglePlay::Order& order) { return "signed." + engine::Sha1(ReceiptOf(order)); }

// The activity counts as cancelled for every refusal; the reason is in RESPONSE_CODE.
Json NotBought(PlayResponse response) {
    return {{"status", false}, {"RESULT_CODE", ActivityCancelled}, {"RESPONSE_CODE", response}};
}

}    // namespace

std::string GooglePlay::Product::Price() const {
    // Micros are millionths: 19'990'000 becomes 19.99, shown with two decimals and the separators
    // of the current culture.
    return engine::Format(engine::Culture::Current(), "₺{0:N2}", engine::Decimal(priceMicros) / 1'000'000);
}

GooglePlay::GooglePlay(std::string file) : _file(std::move(file)) {
    for (const standin::Product& sold : AllProducts()) SetProduct({sold.id, sold.Title(), sold.priceMicros});
    Load();
    // Runs when the game creates the plug-in object. The third argument holds the callback ids.
    // The weak pointer lets a proxy outlive this object: its methods then do nothing.
    const auto construct = [weakSelf = std::weak_ptr(_self)](std::string, std::string, std::string callbackIds) {
        if (const auto self = weakSelf.lock()) (*self)->Connect(callbackIds);
        engine::NativeObject::Methods methods;
        for (const char* method : {"startServiceConnection", "getProductDetailsAsync", "purchase", "getPurchases",
                                   "consumeAsync", "reclaim", "destroy"})
            methods.emplace(method, [weakSelf, method](const engine::NativeArguments& arguments) {
                // All arguments are passed on as texts, so Handle can log and sort the calls in
                // one form.
                Call call{method, {}};
                for (const auto& argument : arguments)
                    call.arguments.push_back(engine::FromNative<std::string>(argument));
                if (const auto self = weakSelf.lock()) (*self)->Handle(call);
                return engine::NativeValue();
            });
        // Kept apart from the list above because it must return a value; it isn't logged as a call
        // either.
        methods.emplace("isDialogOpen", [weakSelf] {
            const auto self = weakSelf.lock();
            return self && !(*self)->_openDialogs.empty();
        });
        return engine::NativeProxy(std::move(methods));
    };
    engine::RegisterNative(PluginName, engine::NativeProxy({{engine::NativeConstructor, construct}}));
}

GooglePlay::~GooglePlay() { engine::RegisterNative(PluginName, nullptr); }

std::string GooglePlay::FileOfProfile() {
    const std::string profile = engine::files::DataDirectory();
    // Without a data directory the name is empty, and Save then writes nothing.
    return profile.empty() ? "" : profile + "/practice_purchases.json";
}

// The position of an id is the number of its channel: from "a|b|c" the channel with value 1 gets
// "b".
void GooglePlay::Connect(const std::string& callbackIds) { _callbackIds = engine::Split(callbackIds, "|"); }

void GooglePlay::Send(Channel channel, const std::string& data) const {
    // A channel beyond the ids that were given is skipped, so before Connect nothing is sent.
    if (const auto place = static_cast<std::size_t>(channel); place < _callbackIds.size())
        AnswerPlugin(_callbackIds[place], data);
}

void GooglePlay::SetConnected(bool isConnected) {
    // Setting the same state again is no change and sends no log entry.
    if (std::exchange(_isConnected, isConnected) == isConnected) return;
    Send(Channel::Log,
         Json{{"logCode", isConnected ? LogReconnected : LogDisconnected}, {"logTag", PluginName}}.dump());
}

int GooglePlay::Count(const std::string& method) const {
    return static_cast<int>(std::ranges::count(_calls, method, &Call::method));
}

void GooglePlay::Handle(const Call& call) {
    // Logged before the connection is checked, so Count includes refused calls.
    _calls.push_back(call);
    // While disconnected no call reaches the purchases, so _held and the script stay as they are.
    if (!_isConnected) Refuse(call);
    else if (call.method == "startServiceConnection") Send(Channel::Initialization, Json{{"status", true}}.dump());
    else if (call.method == "getProductDetailsAsync") SendProducts(call.arguments.at(0));
    else if (call.method == "purchase") BeginPurchase(call.arguments.at(0));
    else if (call.method == "consumeAsync") Consume(call.arguments.at(0));
    else if (call.method == "reclaim") SendReceipts();
    else if (call.method == "getPurchases")
        for (const Order& order : _held) Send(Channel::Purchase, AnswerFor(order));
    // Raised last, when the call's own work is done and its answers are handed over.
    Called.Raise(call);
}

void GooglePlay::Refuse(const Call& call) const {
    const std::map<std::string, Channel> channels{{"startServiceConnection", Channel::Initialization},
                                                  {"getProductDetailsAsync", Channel::Products},
                                                  {"purchase", Channel::Purchase},
                                                  {"consumeAsync", Channel::Finish},
                                                  {"reclaim", Channel::Restore}};
    const auto found = channels.find(call.method);
    // Methods without a channel in the map, such as getPurchases and destroy, get no answer at
    // all.
    if (found == channels.end()) return;
    const Channel channel = found->second;
    Json answer = NotBought(Disconnected);
    answer["errorCode"] = channel == Channel::Initialization ? int{Unavailable} : LogDisconnected;
    // The token is sent back so that the caller can tell which purchase wasn't consumed.
    if (channel == Channel::Finish) answer["token"] = Json::parse(call.arguments.at(0)).at("token");
    Send(channel, answer.dump());
}

GooglePlay::Product GooglePlay::ProductOf(const std::string& id) const {
    const auto listed = _products.find(id);
    // An unlisted id isn't an error: it is sold with its id as title and the default price.
    return listed == _products.end() ? Product{id, id, DefaultPriceMicros} : listed->second;
}

void GooglePlay::SendProducts(const std::string& idsJson) const {
    Json products = Json::array();
    for (const auto& id : Json::parse(idsJson)) {
        const Product product = ProductOf(id.get<std::string>());
        products.push_back({{"productId", product.id},
                            {"title", product.title},
                            {"description", product.title},
                            {"price", product.Price()},
                            {"price_currency_code", "TRY"},
                            {"price_amount_micros", product.priceMicros}});
    }
    Send(Channel::Products, Json{{"status", true}, {"products", products}}.dump());
}

void GooglePlay::BeginPurchase(const std::string& orderJson) {
    const auto productId = Json::parse(orderJson).at("product_id").get<std::string>();
    // Checked before ownership, so a scripted NoDialog stays silent even for a product that is
    // already held.
    if (!_script.empty() && _script.front() == Outcome::NoDialog) return _script.pop_front();
    // Pending orders count as held too. The script keeps its entry here, so that outcome is left
    // for the next purchase.
    if (std::ranges::any_of(_held, [&](const Order& order) { return order.ids.productId == productId; }))
        return Send(Channel::Purchase, NotBought(AlreadyOwned).dump());
    // A script takes precedence over the person. The dialog is listed before `ask` runs, so that
    // `ask` may call Decide right away.
    if (_script.empty() && ask) {
        _openDialogs.push_back(productId);
        return ask(ProductOf(productId));
    }
    const Outcome outcome = _script.empty() ? Outcome::Bought : _script.front();
    if (!_script.empty()) _script.pop_front();
    Conclude(productId, outcome);
}

void GooglePlay::Decide(Outcome outcome) {
    // The oldest dialog is decided first; with none open the decision is dropped.
    if (_openDialogs.empty()) return;
    const std::string productId = _openDialogs.front();
    _openDialogs.pop_front();
    Conclude(productId, outcome);
}

void GooglePlay::Conclude(const std::string& productId, Outcome outcome) {
    switch (outcome) {
        case Outcome::Bought:
        // Both give an order and an answer; a pending one has status false but still RESPONSE_CODE
        // Ok.
        case Outcome::Pending: return Send(Channel::Purchase, AnswerFor(Hold(productId, outcome == Outcome::Bought)));
        // The order is paid and saved but not reported, as if the answer got lost. It turns up
        // through getPurchases or reclaim.
        case Outcome::Unanswered: Hold(productId, /*isPaid=*/true); return;
        case Outcome::NoDialog: return;
        case Outcome::Cancelled: return Send(Channel::Purchase, NotBought(UserCancelled).dump());
        case Outcome::Error: return Send(Channel::Purchase, NotBought(GeneralError).dump());
        // The dialog stays open without an answer, and isDialogOpen returns true until Decide
        // picks it. Deciding Silence again moves the product to the end of the queue.
        case Outcome::Silence: return _openDialogs.push_back(productId);
        case Outcome::TooOld:
            Json answer = NotBought(DeveloperError);
            answer["OLD_GOOGLE_PLAY_VERSION"] = true;
            return Send(Channel::Purchase, answer.dump());
    }
}

// Adds the order, saves it and raises Ordered, all before Conclude sends an answer, so listeners
// know the order first. The reference leads into _held; use it before the order is consumed.
const GooglePlay::Order& GooglePlay::Hold(const std::string& productId, bool isPaid) {
    const PaidOrder ids{
        .orderId = "order." + engine::Guid::Random().ToText(), .packageName = PackageName, .productId = productId};
    _held.push_back({ids, engine::clock.UnixMilliseconds(), isPaid});
    Save();
    Ordered.Raise(_held.back());
    return _held.back();
}

// Turns pending orders of this product into paid ones; others are left alone, so a second call
// does nothing.
void GooglePlay::Approve(const std::string& productId) {
    for (Order& order : _held) {
        if (order.ids.productId != productId || order.isPaid) continue;
        // Must come before the answer is built: the token then changes from "pending." plus the
        // order id to the one made by PurchaseToken.
        order.isPaid = true;
        Save();
        Send(Channel::Purchase, AnswerFor(order));
    }
}

std::string GooglePlay::AnswerFor(const Order& order) {
    return Json{{"status", order.isPaid},
                {"RESULT_CODE", ActivityOk},
                {"RESPONSE_CODE", Ok},
                {"INAPP_PURCHASE_DATA", ReceiptOf(order)},
                {"INAPP_DATA_SIGNATURE", SignatureOf(order)},
                {"INAPP_PURCHASE_STATE", order.isPaid ? StatePurchased : StatePending}}
        .dump();
}

void GooglePlay::Consume(const std::string& purchaseJson) {
    const auto token = Json::parse(purchaseJson).at("token").get<std::string>();
    // Only paid orders can be consumed, so a pending one stays even if its token is given.
    // Consuming the same token twice gives status true first, then false with NotOwned.
    const bool wasHeld =
        std::erase_if(_held, [&](const Order& order) { return order.isPaid && TokenOf(order) == token; }) > 0;
    Save();
    Send(Channel::Finish, Json{{"status", wasHeld}, {"token", token}, {"errorCode", wasHeld ? Ok : NotOwned}}.dump());
}

void GooglePlay::SendReceipts() const {
    Json receipts = Json::object();
    // Pending orders are left out here, unlike in the answer to getPurchases. Each receipt is
    // filed under its signature.
    for (const Order& order : _held)
        if (order.isPaid) receipts[SignatureOf(order)] = ReceiptOf(order);
    Send(Channel::Restore, Json{{"status", true}, {"receipts", receipts}}.dump());
}

void GooglePlay::Load() {
    if (!engine::files::FileExists(_file)) return;
    // With exceptions turned off, damaged text gives a discarded value, which is no array, so the
    // store starts without orders.
    const auto orders = Json::parse(engine::files::ReadText(_file), nullptr, false);
    if (!orders.is_array()) return;
    for (const auto& order : orders) try {
            const PaidOrder ids{
                .orderId = order.at("orderId"), .packageName = PackageName, .productId = order.at("productId")};
            _held.push_back({ids, order.at("time"), order.at("isPaid")});
        } catch (const Json::exception&) {}    // only the damaged order is lost
}

void GooglePlay::Save() const {
    if (_file.empty()) return;
    // The package name isn't written, because Load puts the constant back. The token and signature
    // are missing too, since they are derived from these fields.
    Json orders = Json::array();
    for (const Order& order : _held)
        orders.push_back({{"orderId", order.ids.orderId},
                          {"productId", order.ids.productId},
                          {"time", order.time},
                          {"isPaid", order.isPaid}});
    // A failed write doesn't stop the purchase: the orders remain in memory, and the next Save
    // writes the whole list again.
    try {
        engine::files::Replace(_file, orders.dump(2));
    } catch (const engine::FileError& error) { std::fprintf(stderr, "The purchases aren't saved: %s\n", error.what()); }
}

}    // namespace standin
