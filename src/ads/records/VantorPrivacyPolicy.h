/*
 * Holds the consent flags and their timestamp as read from JSON, with read-only getters; Describe
 * is the way in for new values.
 */
#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace engine {
class JsonFields;
}

namespace Vantor::Ads::Engine {

// The player's consents, as the SDK knows them.
class VantorPrivacyPolicy {
public:
    static std::optional<VantorPrivacyPolicy> CreateFromJSON(const std::optional<std::string>& json);

    bool IsSubjectToGDPR() const { return _isSubjectToGDPR; }
    bool IsPlayerGDPRConsent() const { return _gdprConsent; }
    bool IsPlayerCCPAConsent() const { return _ccpaConsent; }
    std::int64_t Timestamp() const { return _timestamp; }
    void Describe(engine::JsonFields& fields);

private:
    // Without JSON values the two GDPR flags start false, but the CCPA consent starts true.
    bool _gdprConsent = false, _isSubjectToGDPR = false, _ccpaConsent = true;
    std::int64_t _timestamp = 0;
};

}    // namespace Vantor::Ads::Engine
