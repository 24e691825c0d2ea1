#pragma once
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "standin/store/purchase_token.h"

namespace standin {

// The phone's store: while it lives, it answers as the billing plug-in behind the native bridge, never inside a call.
// It holds orders, in a file, until they are consumed. Main thread only.
class GooglePlay {
public:
    struct Product {
        std::string id, title;
        std::int64_t priceMicros;    // in lira

        std::string Price() const;    // "₺149,99"; with a point in English
    };

    enum class Outcome {
        Bought,
        Pending,    // as with cash: see Approve
        Cancelled,
        Error,
        TooOld,
        Silence,       // the dialog stays open: see Decide
        NoDialog,      // and no answer
        Unanswered,    // bought, but the answer is lost
    };

    // Each is the index of its callback id.
    enum class Channel { Initialization, Products, Purchase, Restore, Finish, Log, UserData };

    struct Order {
        PaidOrder ids;
        std::int64_t time;    // milliseconds since 1970
        bool isPaid;
    };

    struct Call {
        std::string method;
        std::vector<std::string> arguments;
    };

    explicit GooglePlay(std::string file = {});    // without a file it holds purchases while it lives
    GooglePlay(const GooglePlay&) = delete;
    ~GooglePlay();
    static std::string FileOfProfile();    // empty without a data directory

    // The price list begins as the backend's. Any other product that is asked for has a default price.
    void SetProduct(const Product& product) { _products.insert_or_assign(product.id, product); }

    // A purchase ends as the script says. When that has run out, `ask` is called, and Decide ends it; without `ask` it
    // is bought.
    void Script(Outcome outcome) { _script.push_back(outcome); }
    std::function<void(const Product&)> ask;
    void Decide(Outcome outcome);                  // of the dialog that has been open longest
    void Approve(const std::string& productId);    // the money of a pending purchase arrives

    void SetConnected(bool isConnected);                          // without a connection every call fails
    void Send(Channel channel, const std::string& data) const;    // anything, as if it were an answer
    static std::string AnswerFor(const Order& order);

    const std::vector<Order>& Held() const { return _held; }
    int Count(const std::string& method) const;
    const std::vector<Call>& Calls() const { return _calls; }
    engine::Event<const Call&> Called;    // after it has taken effect
    engine::Event<const Order&> Ordered;

private:
    void Connect(const std::string& callbackIds);
    void Handle(const Call& call);
    void Refuse(const Call& call) const;
    Product ProductOf(const std::string& id) const;
    void SendProducts(const std::string& idsJson) const;
    void BeginPurchase(const std::string& orderJson);
    void Conclude(const std::string& productId, Outcome outcome);
    const Order& Hold(const std::string& productId, bool isPaid);
    void Consume(const std::string& purchaseJson);
    void SendReceipts() const;
    void Load();
    void Save() const;

    const std::string _file;
    std::map<std::string, Product> _products;
    std::vector<Order> _held;
    std::deque<Outcome> _script;
    std::deque<std::string> _openDialogs;    // product ids
    std::vector<std::string> _callbackIds;
    bool _isConnected = true;
    std::vector<Call> _calls;
    const std::shared_ptr<GooglePlay*> _self =
        std::make_shared<GooglePlay*>(this);    // the client's native object may outlive this one
};

}    // namespace standin
