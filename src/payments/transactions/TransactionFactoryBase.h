#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/async/cancellation.h"
#include "payments/stores/StoreContext.h"

namespace Vantor::Payments::IAP::Impl {

// Makes the records of a store's outcomes, and reports them to the purchaser. Paid purchases are first validated by the
// purchase server, with as many tries as the settings allow.
class TransactionFactoryBase : public engine::TaskOwner {
public:
    using PurchaseData = TransactionData::PurchaseData;
    using ErrorType = TransactionData::FailedData::ErrorType;
    using Delayer = std::function<engine::Task<>(engine::TimeSpan, const engine::CancellationToken&,
                                                 std::shared_ptr<Core::Util::ThreadDispatcherBase>)>;

    explicit TransactionFactoryBase(StoreContext context, Delayer delayer = {});
    virtual ~TransactionFactoryBase() { Dispose(); }

    static TransactionData CreateCancelled(std::string productId);
    static TransactionData CreateUnknown(std::string productId);
    static TransactionData CreateFailed(std::string productId, ErrorType error, std::string message,
                                        std::optional<PurchaseData> purchase = {});
    static TransactionData CreateComplete(std::string productId, PurchaseData purchase);
    static TransactionData CreatePending(std::string productId, PurchaseData purchase);
    static TransactionData CreatePendingApproval(std::string productId, PurchaseData purchase);
    static TransactionData CreateWarning(std::string productId, std::optional<PurchaseData> purchase);
    static Passthrough CreatePassthroughData(const PurchaseRequest& request) { return PassthroughData(request); }

    // A purchase being validated, or accepted before, isn't validated again.
    void Save(const TransactionData& transaction, const Passthrough& passthrough,
              const std::string& warningMessage = {});
    int GetSaveRetryingCount() const { return static_cast<int>(_saveRetriers.size()); }
    std::vector<Passthrough> SavesUnderWay() const;
    void Dispose();    // validations end without an outcome

private:
    struct Attempt {
        TransactionData Transaction;
        Passthrough Record;

        std::string Ids() const;
        Count Counted(std::string phylum, std::optional<std::string> family = {}) const;
    };

    engine::Task<> Validate(Attempt attempt);
    engine::Task<PlainResult> TryValidation(Attempt attempt);
    PlainResult Conclude(const Attempt& attempt, const engine::Task<CreateTransactionResult>& answer);
    void Accept(Attempt attempt, const CreateTransactionResult& answer);
    PlainResult Refuse(const Attempt& attempt, CreateTransactionError error);
    void Warn(const Attempt& attempt, const std::string& message);
    void Fail(const Attempt& attempt, ErrorType error, const std::string& message);
    void Route(const TransactionData& transaction, const Passthrough& passthrough,
               const std::string& warningMessage = {});

    const StoreContext _context;
    const Delayer _delayer;
    bool _isUsable;
    std::multimap<std::string, Passthrough> _saveRetriers;    // by transaction id, which may be empty
};

}    // namespace Vantor::Payments::IAP::Impl
