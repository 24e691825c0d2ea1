#include "sdk_services/varo/IVaroService.h"

#include "core_runtime/results/MultiPreconditions.h"

namespace Vantor::Orvik::Services::Varo {

VaroEvent::VaroEvent(const std::string& experiment, VaroEventType type, const std::optional<std::string>& payload,
                     VaroAttributes attributes) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.False(experiment.empty(), "!string.IsNullOrEmpty(experiment)");
    checks.False(!payload || payload->empty(), "!string.IsNullOrEmpty(payload)");
    if (!checks.IsSuccessful()) return;
    Experiment = experiment;
    Type = type;
    Payload = payload;
    Attributes = std::move(attributes);
}

}    // namespace Vantor::Orvik::Services::Varo
