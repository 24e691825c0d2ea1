#include "lobby/rooms/QuickPlay.h"

#include "engine/base/number_text.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

QuickPlayParameters QuickPlayParameters::Read(const IOptimizationService& experiments) {
    using Constants::Optimization::PlayNowParameterExperiment;
    const auto read = [&](const char* name, float& value) {
        const auto text = experiments.GetVariableValueForExperiment(PlayNowParameterExperiment, name);
        return text && engine::TryParseNumber(*text, engine::NumberStyle::Float, value);
    };
    QuickPlayParameters parameters;
    parameters.Variant = experiments.GetVariantForExperiment(PlayNowParameterExperiment).value_or("");
    float min = 0;
    parameters.AreComplete = read("min_percent", min) && read("max_percent", parameters.Max) &&
                             read("create_table_percent", parameters.Create);
    if (experiments.GetVariableValueForExperiment(PlayNowParameterExperiment, "min_percent")) parameters.Min = min;
    return parameters;
}

// The server gets the bets in thousandths of the player's chips, or in percent when the experiment's are incomplete.
void RequestQuickPlay(const IOptimizationService& experiments, IRequestService& requests, std::string_view screen) {
    const auto parameters = QuickPlayParameters::Read(experiments);
    Logger::Info("Play Now Pressed experiment {0}", parameters.Variant);
    const float unit = parameters.AreComplete ? 10 : 1;
    const float min = parameters.Min.value_or(0) * unit, max = parameters.Max * unit, create = parameters.Create * unit;
    Logger::Info("Play Now Pressed with params from {0} {1}:{2}:{3}", std::string(screen), min, max, create);
    requests.SendQuickPlay(engine::ToWhole<int>(min), engine::ToWhole<int>(max), engine::ToWhole<int>(create));
}

}    // namespace Tessaro
