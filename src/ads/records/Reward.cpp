/*
 * Ties the members of the reward records to the JSON keys of the validation answers. RewardMsg
 * nests a Reward, whose own Describe names the inner keys, so a renamed key must match the sender.
 */
#include "ads/records/Reward.h"

#include "engine/json/json.h"

namespace Vantor::Ads::Engine {

void Reward::Describe(engine::JsonFields& fields) {
    fields("type", type);
    fields("value", value);
    fields("validity", validity);
    fields("validitySignature", validitySignature);
}

void RewardMsg::Describe(engine::JsonFields& fields) {
    fields("impressionId", impressionId);
    fields("reward", reward);
}

void RewardErrorMsg::Describe(engine::JsonFields& fields) {
    fields("impressionId", impressionId);
    fields("errorCode", errorCode);
    fields("errorMsg", errorMsg);
}

}    // namespace Vantor::Ads::Engine
