#include "lobby/menu/QuickPlay.h"

#include <utility>

#include "engine/base/number_text.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"

namespace Tessaro {
namespace {

using Constants::Optimization::PlayNowParameterExperiment;

struct QuickPlayBets {
    float Min = 0, Max = 0, Create = 0;
};

// In thousandths of the player's chips. The first one that can't be read ends it, and those before it stay percents.
QuickPlayBets ReadQuickPlayBets(const IOptimizationService& experiments) {
    constexpr float thousandthsInPercent = 10;
    QuickPlayBets bets;
    const auto read = [&](const char* name, float& value) {
        const auto text = experiments.GetVariableValueForExperiment(PlayNowParameterExperiment, name);
        return text && engine::TryParseNumber(*text, engine::NumberStyle::Float, value);
    };
    if (read("min_percent", bets.Min) && read("max_percent", bets.Max) && read("create_table_percent", bets.Create))
        for (float* value : {&bets.Min, &bets.Max, &bets.Create}) *value *= thousandthsInPercent;
    return bets;
}

}    // namespace

void RequestQuickPlay(const IOptimizationService& experiments, IRequestService& requests, std::string_view screen) {
    const auto variant = experiments.GetVariantForExperiment(PlayNowParameterExperiment);
    Logger::Info("Play Now Pressed experiment {0}", variant.value_or(""));
    const auto [min, max, create] = ReadQuickPlayBets(experiments);
    Logger::Info("Play Now Pressed with params from {0} {1}:{2}:{3}", std::string(screen), min, max, create);
    requests.SendQuickPlay(engine::ToWhole<int>(min), engine::ToWhole<int>(max), engine::ToWhole<int>(create));
}

}    // namespace Tessaro
