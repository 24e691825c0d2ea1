#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/value.h"

namespace engine {

// Tells which campaign or invitation brought a player, and makes invitation links. Main thread only.
// This base class is for a machine without such a service: it knows nothing and never answers.
class Attribution {
public:
    using Texts = std::vector<std::pair<std::string, std::string>>;

    virtual ~Attribution() = default;
    virtual void SetStopped(bool) {}
    virtual void SetDebug(bool) {}

    // Answers come as messages with one text to the node `receiver`: onConversionDataSuccess, onConversionDataFail,
    // onAppOpenAttribution, onAppOpenAttributionFailure.
    virtual void Initialize(const std::string& /*key*/, const std::string& /*applicationId*/,
                            const std::string& /*receiver*/) {}
    virtual void Start() {}
    virtual void SendEvent(const std::string& /*name*/, const Texts& /*values*/) {}
    virtual void SetCustomerId(const std::string&) {}
    virtual void SetAdditionalData(const Texts&) {}
    virtual void SetInviteLinkId(const std::string&) {}

    // Answers in the same way: onInviteLinkGenerated, onInviteLinkGeneratedFailure.
    virtual void GenerateInviteLink(const Texts& /*parameters*/, const std::string& /*receiver*/) {}
    virtual std::string InstallId() const { return {}; }

    Event<const std::shared_ptr<ValueMap>&> DeepLinkReceived;    // its parameters, maybe none
};

inline std::shared_ptr<Attribution> attribution = std::make_shared<Attribution>();

}    // namespace engine
