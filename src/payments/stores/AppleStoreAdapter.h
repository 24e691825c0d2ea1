#pragma once
#include <memory>
#include <optional>
#include <string>

namespace Vantor::Payments::IAP::Impl {

// The native bridge to Apple's store. It answers through the callbacks that Initialize names.
class IAppleStoreAdapter {
public:
    virtual ~IAppleStoreAdapter() = default;

    virtual void Initialize(const std::string& callbackObjectName, const std::string& callbackIds) = 0;
    virtual void PostInitialize() = 0;
    virtual void GetProducts(const std::string& productIds) = 0;    // joined by commas
    virtual void Purchase(const std::string& productId, const std::string& purchaseRequestId) = 0;
    virtual void RefreshReceipt(bool isUserInitiated) = 0;
    virtual void FinishPurchase(const std::string& transactionIdentifier) = 0;    // answers only when it fails
    virtual std::optional<std::string> GetInflightPurchases() = 0;                // {"status", "product_identifiers"}
    virtual void UnregisterCallbacks() = 0;
    virtual std::optional<std::string> GetCountryOfPurchase() = 0;
};

// This platform has no such bridge: nothing happens, and no answer comes.
class AppleStoreAdapter : public IAppleStoreAdapter {
public:
    static std::shared_ptr<AppleStoreAdapter> CreateInstance() {
        return _instance = std::make_shared<AppleStoreAdapter>();
    }
    static const std::shared_ptr<AppleStoreAdapter>& Instance() { return _instance; }

    void Initialize(const std::string&, const std::string&) override {}
    void PostInitialize() override {}
    void GetProducts(const std::string&) override {}
    void Purchase(const std::string&, const std::string&) override {}
    void RefreshReceipt(bool) override {}
    void FinishPurchase(const std::string&) override {}
    std::optional<std::string> GetInflightPurchases() override { return {}; }
    void UnregisterCallbacks() override {}
    std::optional<std::string> GetCountryOfPurchase() override { return {}; }

private:
    inline static std::shared_ptr<AppleStoreAdapter> _instance;
};

}    // namespace Vantor::Payments::IAP::Impl
