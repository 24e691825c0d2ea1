/*
 * Records the calls of the attribution interface in public members, where a test can read them,
 * and answers from values that the test sets beforehand. Answers go as messages to a named node:
 * conversion data to the receiver given to Initialize, an invite link to the node named in the
 * request.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/device/attribution.h"
#include "engine/scene/messages.h"

namespace standin {

// Stands in for the attribution SDK: keeps what it is sent, and answers with the values below.
class Attribution : public engine::Attribution {
public:
    // The defaulted comparison covers the name and all values, so a whole list of events can be
    // compared at once.
    struct SentEvent {
        std::string name;
        Texts values;
        friend bool operator==(const SentEvent&, const SentEvent&) = default;
    };

    std::optional<std::string> inviteLink = "https://invite.example/1";    // none: the request for one fails
    std::string installId = "install-1";
    std::optional<std::string> conversionData;    // sent after the start, when there is any

    bool isStopped = false, isStarted = false;
    std::string key, receiver, customerId, inviteLinkId;
    Texts additionalData, inviteParameters;
    std::vector<SentEvent> events;

    void SetStopped(bool stopped) override { isStopped = stopped; }
    void Initialize(const std::string& newKey, const std::string&, const std::string& node) override {
        key = newKey, receiver = node;
    }
    // Initialize has to come first, because it sets the receiver. Without conversion data the
    // start is recorded and no message is sent.
    void Start() override {
        isStarted = true;
        if (conversionData) engine::SendNodeMessage(receiver, "onConversionDataSuccess", *conversionData);
    }
    void SendEvent(const std::string& name, const Texts& values) override { events.push_back({name, values}); }
    void SetCustomerId(const std::string& id) override { customerId = id; }
    void SetAdditionalData(const Texts& data) override { additionalData = data; }
    void SetInviteLinkId(const std::string& id) override { inviteLinkId = id; }
    // The parameters are recorded before the outcome is chosen, so they can be read after a
    // failure too.
    void GenerateInviteLink(const Texts& parameters, const std::string& node) override {
        inviteParameters = parameters;
        if (inviteLink) engine::SendNodeMessage(node, "onInviteLinkGenerated", *inviteLink);
        else engine::SendNodeMessage(node, "onInviteLinkGeneratedFailure", "no connection");
    }
    std::string InstallId() const override { return installId; }
};

}    // namespace standin
