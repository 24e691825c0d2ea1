/*
 * Reads the privacy policy from the SDK's JSON. ReadSdkJson turns absent or malformed text into
 * nullopt, so callers test the result instead of catching a FormatError.
 */
#include "ads/records/VantorPrivacyPolicy.h"

#include "ads/records/SdkJson.h"

namespace Vantor::Ads::Engine {

std::optional<VantorPrivacyPolicy> VantorPrivacyPolicy::CreateFromJSON(const std::optional<std::string>& json) {
    return ReadSdkJson<VantorPrivacyPolicy>(json);
}

void VantorPrivacyPolicy::Describe(engine::JsonFields& fields) {
    fields("gdprConsent", _gdprConsent);
    fields("isSubjectToGDPR", _isSubjectToGDPR);
    fields("ccpaConsent", _ccpaConsent);
    fields("timestamp", _timestamp);
}

}    // namespace Vantor::Ads::Engine
