/*
 * Chooses which sister game to promote, from the variables of an experiment, and supplies its link
 * and tracking values. ProcessAssignment reads the variables and stores the choice; GetUrl later
 * looks the stored type up in the same table.
 */
#include "sdk_services/game/CrossPromoService.h"

#include <algorithm>
#include <array>

#include "core_runtime/util/StringUtil.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

namespace {

struct SisterGame {
    std::string_view Code;
    CrossPromoType Type;
    std::string (*TrackingId)();
    std::string (*Link)();
};

namespace Sisters = Constants::CrossPromo;
// The ids and links are held as functions, so they are fetched when needed and the table can be
// constexpr.
constexpr std::array<SisterGame, 4> sisterGames{{
    {"Dorvan", CrossPromoType::Dorvan, Sisters::DorvanAppId, Sisters::DorvanUrl},
    {"Pallaro", CrossPromoType::Pallaro, Sisters::PallaroAppId, Sisters::PallaroUrl},
    {"Sellamar", CrossPromoType::Sellamar, Sisters::SellamarAppId, Sisters::SellamarUrl},
    {"Quorin", CrossPromoType::Quorin, Sisters::QuorinAppId, Sisters::QuorinUrl},
}};

}    // namespace

CrossPromoService::CrossPromoService(IServiceLocator& serviceLocator)
    : _optimizationService(serviceLocator.Require<IOptimizationService>())
    , _kovelaDeviceInfo(serviceLocator.Require<KovelaDeviceInfo>()) {}

void CrossPromoService::ProcessAssignment() {
    const auto variable = [this](const char* name) {
        return _optimizationService->GetVariableValueForExperiment(Constants::Optimization::CrossPromoExperiment, name);
    };
    const auto gameCode = variable("GameCode");
    // With no game code, or while the experiment is inactive, the earlier choice stays as it was;
    // only Clear resets it.
    if (!gameCode || !Vantor::Core::Util::StringUtil::ParseBool(variable("IsActive"), false)) return;

    const auto game = std::ranges::find(sisterGames, *gameCode, &SisterGame::Code);
    const bool isKnown = game != sisterGames.end();
    _trackFamily = "gaid:" + _kovelaDeviceInfo->AndroidId();
    // For "Dorvan" this stores DorvanAppId() and the type Dorvan. An unknown code stores an empty
    // text and None, which makes the promotion unavailable, though _trackFamily is set all the
    // same.
    _trackPhylum = isKnown ? game->TrackingId() : "";
    _crossPromo = isKnown ? game->Type : CrossPromoType::None;
    Logger::Info("[CrossPromoService]::OnAssignmentReady; IsCrossPromoInitialized:{0}", IsCrossPromoAvailable());
}

std::string CrossPromoService::GetUrl() const {
    const auto game = std::ranges::find(sisterGames, _crossPromo, &SisterGame::Type);
    // None isn't in the table, so without a choice the link is Pallaro's.
    return game == sisterGames.end() ? Sisters::PallaroUrl() : game->Link();
}

}    // namespace Tessaro
