/*
 * Defines the values that ad and credit events hand to listeners. Ad arguments build on one
 * another, from the memory Stage through the surface name to the reward result, while credit
 * arguments form a separate family of plain aggregates.
 */
#pragma once
#include <optional>
#include <string>
#include <utility>

#include "ads/records/Utils.h"

namespace Vantor::Ads::Engine {

struct AdEventArgs {
    explicit AdEventArgs(std::optional<std::string> stage = {}) : Stage(std::move(stage)) {}
    std::optional<std::string> Stage;    // at which memory ran short; only set by FailedMemoryThreshold events
};

struct InterstitialAdEventArgs : AdEventArgs {
    // An empty surface name is stored as null, so listeners have one case to test.
    explicit InterstitialAdEventArgs(const std::string& surfaceName, std::optional<std::string> stage = {})
        : AdEventArgs(std::move(stage)), SurfaceName(Utils::EmptyStringToNull(surfaceName)) {}
    std::optional<std::string> SurfaceName;
};

struct RewardedAdEventArgs : InterstitialAdEventArgs {
    using InterstitialAdEventArgs::InterstitialAdEventArgs;
    // Used when the outcome is known; the inherited constructors leave DidReceiveCredit false and
    // ImpressionId null.
    RewardedAdEventArgs(const std::string& surfaceName, bool didReceiveCredit, std::string impressionId)
        : InterstitialAdEventArgs(surfaceName)
        , DidReceiveCredit(didReceiveCredit)
        , ImpressionId(std::move(impressionId)) {}
    bool DidReceiveCredit = false;
    std::optional<std::string> ImpressionId;
};

struct DAPEventArgs : AdEventArgs {
    explicit DAPEventArgs(std::string surfaceName) : SurfaceName(std::move(surfaceName)) {}
    bool DidReceiveCredit = false;
    std::string SurfaceName;
};

struct CreditEventArgs {
    std::string SlotName, SurfaceName;
};

// Filled by position from a braced list, base first. All members are strings, so reordering them
// would still compile but swap their values.
struct CreditSuccessEventArgs : CreditEventArgs {
    std::string RewardType, RewardValue, RewardValidity, RewardValiditySignature;
};

struct CreditFailureEventArgs : CreditEventArgs {
    std::string ErrorCode, ErrorMessage;
};

}    // namespace Vantor::Ads::Engine
