#pragma once
#include <optional>
#include <string>

namespace engine {
class JsonFields;
}

namespace Vantor::Ads::Engine {

// What the ad platform grants for a validated credit.
struct Reward {
    std::string type, value, validity, validitySignature;
    void Describe(engine::JsonFields& fields);
};

// The two answers to a validation.
struct RewardMsg {
    std::optional<std::string> impressionId;
    std::optional<Reward> reward;
    void Describe(engine::JsonFields& fields);
};

struct RewardErrorMsg {
    std::string impressionId, errorCode, errorMsg;
    void Describe(engine::JsonFields& fields);
};

}    // namespace Vantor::Ads::Engine
