#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "ads/records/Reward.h"
#include "engine/base/event.h"

namespace Vantor::Ads::Engine {

// The SDK's message that a rewarded ad was watched far enough. The listener has the ad platform validate it.
class Credit : public std::enable_shared_from_this<Credit> {
public:
    enum class NativeMessageType { CreditAvailable, ValidationSuccess, ValidationFailure };
    using SuccessCallback = std::function<void(const std::optional<Reward>&)>;
    using FailureCallback = std::function<void(const std::string& errorCode, const std::string& errorMessage)>;

    // Refusals that are final: the SDK need not offer the credit again.
    static constexpr const char* E_W2E_EXCEEDED_LIMIT_FOR_TIME_PERIOD = "40961";
    static constexpr const char* E_W2E_INVALID_SIGNATURE = "40962";
    static constexpr const char* E_W2E_EXPIRED_CLAIM = "40963";
    static constexpr const char* E_W2E_REWARD_CLAIMED = "40964";

    static inline engine::Event<Credit&> CreditAvailable;

    std::string ImpressionId, ProviderPayload, ProviderPayloadSignature, RewardClaim, RewardClaimSignature, SlotName,
        SurfaceName;

    static std::shared_ptr<Credit> CreateFromJSON(const std::string& json);    // throws engine::FormatError
    void Describe(engine::JsonFields& fields);

    // The callbacks stay with the credit until the answer comes, which may be never.
    void Validate(SuccessCallback validationSuccess, FailureCallback validationFailure);
    void NotifyGranted() const;

    // The credits whose validation was asked for, by impression id. Any thread.
    static bool AddCredit(const std::shared_ptr<Credit>& credit);    // false without an id
    static std::shared_ptr<Credit> RetrieveCredit(const std::string& impressionId);

    static void RaiseEventForNativeMessage(const std::string& message, NativeMessageType type);
    static void RaiseEventWithParameterForNativeMessage(const std::string& message, NativeMessageType type);

private:
    static void OnValidationSuccess(const std::string& message);
    static void OnValidationFailure(const std::string& message);

    std::vector<SuccessCallback> _validationSuccess;
    std::vector<FailureCallback> _validationFailure;
};

}    // namespace Vantor::Ads::Engine
