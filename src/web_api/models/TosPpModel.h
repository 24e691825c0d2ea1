#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/event.h"
#include "sdk_services/varo/VaroAssignmentResult.h"

namespace Tessaro {

enum class LegalStatus { Optional = 0, Mandatory = 1, None = 2 };
enum class LegalType { Tos = 0, Pp = 1, All = 2 };

// The terms of service and the privacy policy, and whether the player has to accept them.
struct TosPpModel {
    engine::Event<> OnTossPpAfterAgeGate;    // show the terms now
    engine::Event<bool> OnLegalResponse;
    std::function<void()> OnNewUserLoginSuccess;    // continues the login once a new player has accepted

    LegalStatus Status = LegalStatus::Optional;
    std::string TosLink, PpLink, HelpLink;
    bool TosUpdated = false, PpUpdated = false;    // the player hasn't accepted the newest version yet
    bool WillCorvanePpShow = false;
    bool IsCorvanePpExperimentActive = false;

    void SetLegalStatus(std::string_view name);    // an unknown one changes nothing
    void LegalResponse(bool isSuccess) { OnLegalResponse.Raise(isSuccess); }
    void SetExperiment(const Vantor::Orvik::Services::Varo::VaroAssignmentResult& assignment);
    void InvokeTossPpAfterAgeGate();
};

}    // namespace Tessaro
