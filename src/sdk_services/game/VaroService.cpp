/*
 * Fetches the player's experiment assignments from the kit and answers lookups from the map it
 * keeps. Starting and restarting both run QueryVaro, which sends the player's attributes and
 * leaves the answer to the coroutine TakeAnswer. That replaces the map on success, asks for a
 * retry on failure, and raises OnAssignmentsReady either way. GetAssignment reads only the map, so
 * it finds nothing before the first good answer, and LogEvent sends nothing for an experiment that
 * the map lacks.
 */
#include "sdk_services/game/VaroService.h"

#include "server_link/models/BuildInfo.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "web_api/kit/IVantorPackageProvider.h"
#include "web_api/models/VantorModel.h"

namespace Tessaro::Optimization {

namespace Varo = Vantor::Orvik::Services::Varo;

namespace {

constexpr std::size_t maxRetries = 2;
constexpr int retryDelaySeconds = 3;

std::vector<std::string> GameExperiments() {
    using namespace Constants::Optimization;
    return {PlayNowParameterExperiment,
            WatchAdPopupExperiment,
            TableFillExperiment,
            InvitePopUpExperiment,
            FortuneWheelExperiment,
            AlmostFreeExperiment,
            CrossPromoExperiment,
            AgeGateExperiment,
            CampaignPopupExperiment,
            MainMenuLogoReplacementExperiment,
            CcpaExperiment,
            CorvanePrivacyPolicyUpdate,
            ThemeExperiment,
            TapjoyPromoExperiment};
}

// Every environment but production counts as development. Queries and events both use this, so an
// event goes to the environment that its assignment came from.
Varo::VaroEnvironment EnvironmentOfBuild() {
    return BuildInfo::Environment == Web::Environment::Production ? Varo::VaroEnvironment::Production
                                                                  : Varo::VaroEnvironment::Development;
}

// The request is taken by value, so the coroutine's frame owns it, and nothing of the service is
// used. Exceptions end here as a log entry. An answer that carries an error still has its logged
// events listed.
engine::Task<> ReportLoggedEvents(engine::Task<Varo::LogEventsResult> request) try {
    const Varo::LogEventsResult result = co_await request;
    if (!result.IsSuccessful()) Logger::Error("Varo - event log error {0}", result.ErrorInfo()->ToString());
    for (const auto& [experiment, logged] : result.LoggedEvents)
        Logger::Info("Varo - event logged {0} : {1}", experiment, logged.ToString());
} catch (const std::exception& error) { Logger::Error("Varo - event log error {0}", error.what()); }

}    // namespace

VaroService::VaroService(IServiceLocator& serviceLocator)
    : _timingManager(serviceLocator.Require<ITimingManager>())
    , _userModel(serviceLocator.Require<UserModel>())
    , _vantorModel(serviceLocator.Require<VantorModel>())
    , _prefs(serviceLocator.Require<IPrefs>())
    , _varoService(serviceLocator.Require<IVantorPackageProvider>()->VaroService()) {}

// The player may have changed since the last query, even on the same login screen. Then the earlier player's
// assignments and queries are dropped.
void VaroService::QueryVaro() {
    // std::exchange stores the new player and returns the earlier one, so this compares old with
    // new. The clean-up has to come before the new query, or EndTasks would end that one too.
    if (std::exchange(_player, _vantorModel->Kesh) != _vantorModel->Kesh) {
        EndTasks();
        _assignments.clear();
    }
    const Varo::AssignmentOptions options{
        .Attributes = Attributes(), .Environment = EnvironmentOfBuild(), .IncludeGamewideExperiments = true};
    engine::ReportIfFails(TakeAnswer(_varoService->Assignments(GameExperiments(), options)));
}

engine::Task<> VaroService::TakeAnswer(engine::Task<AssignmentsResult> query) {
    try {
        const AssignmentsResult result = co_await query;
        if (result.IsSuccessful()) {
            // Only a good answer replaces the map, so after a failed query the same player's
            // earlier assignments stay in use.
            _assignments = result.Assignments;
            LogAssignments();
        } else RetryLater(result.ErrorInfo()->ToString());
    } catch (const std::exception& error) { RetryLater(error.what()); }
    // Also raised while a retry is pending, so a listener can be called once for each attempt and
    // must cope with missing assignments.
    OnAssignmentsReady.RaiseGuarded();
}

void VaroService::RetryLater(const std::string& reason) {
    Logger::Warn("Varo task failed: {0}", reason);
    // The first two failures find 0 and 1 entries and schedule a query; the third finds 2 and
    // gives up. Entries are never removed, so the limit counts over the life of the service, not
    // for each query or player.
    if (_retries.size() >= maxRetries) return;
    _retries.push_back(
        _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(retryDelaySeconds), [this] { QueryVaro(); }));
}

void VaroService::LogAssignments() const {
    std::string text;
    for (const auto& [name, assignment] : _assignments) {
        text += engine::Format("Varo - Kesh {0} - {1}: {2} \n", _vantorModel->Kesh.Value(), name, assignment->Variant);
        text += "Varo - " + assignment->Variant + " \nVaro - " + assignment->Experiment + " \n";
        for (const auto& [variable, value] : assignment->Variables)
            text += "Varo - variable " + variable + " : " + value + " \n";
    }
    Logger::Info("VaroService::: {0}", text);
}

Varo::VaroAttributes VaroService::Attributes() const {
    using namespace Constants::AgeGate;
    constexpr std::int64_t neverCollected = -1;
    const auto key = [this](const char* pattern) { return engine::Format(pattern, _vantorModel->Kesh.Value()); };
    // The keys contain the Kesh, so each player has their own values. Without a timestamp the
    // attributes stay empty, the game count included.
    const std::int64_t collected = _prefs->GetLong(key(AttributesLastCollectedTimestampPrefsKey), neverCollected);
    if (collected == neverCollected) return {};
    const bool hasAcceptedTerms = _prefs->GetInt(key(AgeGateTosPpPrefsKey)) != 0;
    // Until the terms are accepted the birth dates go out as empty strings; the timestamp and the
    // game count are sent all the same.
    const auto birthDate = [&](const char* pattern) {
        return hasAcceptedTerms ? _prefs->GetString(key(pattern)).value_or("") : "";
    };
    return engine::JsonMap<std::string>{{"request.custom.min_DOB", birthDate(AttributesMinDobPrefsKey)},
                                        {"request.custom.max_DOB", birthDate(AttributesMaxDobPrefsKey)},
                                        {"request.custom.collected_ts", std::to_string(collected)},
                                        {"game_count", std::to_string(_userModel->GameCount)}};
}

// The shared pointer keeps an assignment alive for its holder after a new answer has replaced the
// map.
std::shared_ptr<const VaroAssignmentResult> VaroService::GetAssignment(std::string_view assignmentName) const {
    const auto found = _assignments.find(assignmentName);
    return found == _assignments.end() ? nullptr : found->second;
}

void VaroService::LogEvent(const std::string& experiment, VaroEventType type,
                           const engine::JsonMap<std::string>& variables) {
    const auto assignment = GetAssignment(experiment);
    if (!assignment) return;
    // The event repeats the payload of the kept assignment, so it can't be built for an experiment
    // that the player isn't in.
    const Varo::VaroEvent event(experiment, type, assignment->Payload, variables);
    engine::ReportIfFails(ReportLoggedEvents(_varoService->LogEvents({event}, {.Environment = EnvironmentOfBuild()})));
}

}    // namespace Tessaro::Optimization
