#include "analytics/service/AnalyticsService.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "tracking/events/TelvoGameEvents.h"

namespace Vantor::Metrics::Analytics {

static constexpr const char *LocalNotificationChannel = "local_notif", *GameUiLanguage = "game_ui_lang";

static bool CheckGiven(bool isGiven, const char* operation, const char* what) {
    return Preconditions::True(isGiven, "{0}() has been called with an empty or null {1}.", operation, what);
}

static bool CheckNotification(const char* operation, const std::string& templateName,
                              const std::string& notificationId) {
    return CheckGiven(!templateName.empty() && !notificationId.empty(), operation, "templateName or notificationId");
}

static Track::Taxonomy GetLocalNotificationTaxonomy(const std::string& templateName,
                                                    const std::string& notificationId) {
    return {.Kingdom = "game_client", .Family = templateName + "|" + notificationId};
}

Track::OptionalText AnalyticsService::GetSafeParameter(const Parameters& parameters, std::size_t index) {
    const std::string_view text = index < parameters.size() ? engine::Trim(parameters[index]) : "";
    return text.empty() ? Track::OptionalText() : std::string(text);
}

bool AnalyticsService::OnSetGameLanguage(const std::string& inGameLocale, const std::string& localeType) {
    constexpr const char* operation = "OnSetGameLanguage";
    return Perform({CheckRunning(operation), CheckGiven(!inGameLocale.empty(), operation, "inGameLocale")}, [&] {
        if (_sampler->ShouldTrackGameLanguage()) {
            const std::string kind = localeType.empty() ? GameUiLanguage : localeType;
            Observe(Tracking().LogLanguage(
                {.Language = inGameLocale, .Taxonomy = {.Kingdom = "game_locale"}, .IsChanged = true}));
            Observe(Tracking().LogCount(
                {.Counter = "locale", .Value = 1, .Taxonomy = {.Kingdom = inGameLocale, .Phylum = kind}}));
            using enum Track::TelvoGameLocale::EPhylum;
            Track::TelvoGameLocale event;
            event.SetKingdom(inGameLocale);
            event.SetPhylum(kind == GameUiLanguage ? GameUiLang : GameboardLang);
            engine::ReportIfFails(LogEvent(event.ToTrackEvent()));
        }
        _hooks->RaiseSetGameLanguage(inGameLocale);
    });
}

bool AnalyticsService::OnLevelUp(const std::string& level) {
    return Perform({CheckRunning("OnLevelUp"), CheckGiven(!level.empty(), "OnLevelUp", "level")}, [&] {
        std::int32_t number = -1;
        engine::TryParseNumber(level, engine::NumberStyle::Whole, number);
        if (_sampler->ShouldTrackLevelUp()) Observe(Tracking().LogLevel({.Level = number}));
        _hooks->RaiseLevelUp(level);
    });
}

void AnalyticsService::CountGameAction(const char* attribute, Track::OptionalText kingdom) const {
    Observe(Tracking().LogCount(
        {.Counter = "game_actions", .Value = 1, .Taxonomy = {.Kingdom = std::move(kingdom)}, .Attribute = attribute}));
}

bool AnalyticsService::OnFtueCompleted() {
    return Perform({CheckRunning("OnFtueCompleted")}, [this] {
        if (_sampler->ShouldTrackFtueCompleted()) CountGameAction("FTUEComplete", std::nullopt);
        _hooks->RaiseFtueCompleted();
    });
}

bool AnalyticsService::OnTutorialCompleted(const std::string& tutorialName) {
    return Perform({CheckRunning("OnTutorialCompleted")}, [&] {
        if (_sampler->ShouldTrackTutorialCompleted(tutorialName)) CountGameAction("TutorialComplete", tutorialName);
        _hooks->RaiseTutorialCompleted(tutorialName);
    });
}

bool AnalyticsService::OnUserRegistered(const Core::Util::Snid& snid) {
    return Perform({CheckRunning("OnUserRegistered")}, [&] {
        CountGameAction("Registration", snid.ToString());
        _hooks->RaiseUserRegistered(snid);
    });
}

bool AnalyticsService::Count(const std::string& counter, std::int32_t value, const Parameters& parameters) {
    return Perform({CheckRunning("Count"), CheckGiven(!counter.empty(), "Count", "counter")}, [&] {
        const auto piece = [&](std::size_t index) { return GetSafeParameter(parameters, index); };
        if (_sampler->ShouldTrackCount(counter, parameters))
            _state->CountInSession(counter, value, {piece(0), piece(1), piece(2), piece(3), piece(4)});
        _hooks->RaiseCountPerformed(counter, value, parameters);
    });
}

bool AnalyticsService::OnGameAction(const std::string& gameAction, std::int32_t value, const Parameters& parameters) {
    return Perform({CheckRunning("OnGameAction"), CheckGiven(!gameAction.empty(), "OnGameAction", "gameAction")}, [&] {
        const auto piece = [&](std::size_t index) { return GetSafeParameter(parameters, index); };
        if (_sampler->ShouldTrackGameAction(gameAction, parameters))
            _state->CountInSession("game_actions", value, {gameAction, piece(0), piece(1), piece(2), piece(3)});
        _hooks->RaiseGameAction(gameAction, value, parameters);
    });
}

// --- notifications

void AnalyticsService::LogLocalNotification(const std::string& templateName, const std::string& notificationId,
                                            const char* status, Track::OptionalTime time) const {
    if (!_sampler->ShouldTrackLocalNotification(templateName)) return;
    std::vector<Track::Kesh> receivers;
    if (const auto session = _serviceClient->Session()) receivers.push_back(session->Kesh());
    Observe(Tracking().LogMessage({.ToKeshList = std::move(receivers),
                                   .Channel = LocalNotificationChannel,
                                   .OverrideFromTime = time,
                                   .OverrideTaxonomy = GetLocalNotificationTaxonomy(templateName, notificationId),
                                   .Status = status}));
}

bool AnalyticsService::OnLocalNotificationScheduled(const std::string& templateName, const std::string& notificationId,
                                                    engine::DateTime utcDeliveryTime) {
    constexpr const char* operation = "OnLocalNotificationScheduled";
    const bool isToCome = utcDeliveryTime > _state->UtcNow() && utcDeliveryTime.Kind() == engine::DateKind::Utc;
    return Perform(
        {CheckRunning(operation), CheckNotification(operation, templateName, notificationId),
         Preconditions::True(isToCome, "{0}() has been called with a deliveryTime not in the future or not UTC.",
                             operation)},
        [&] {
            LogLocalNotification(templateName, notificationId, "c:scheduled", utcDeliveryTime);
            _hooks->RaiseLocalNotificationScheduled(templateName, notificationId, utcDeliveryTime);
        });
}

bool AnalyticsService::OnLocalNotificationCanceled(const std::string& templateName, const std::string& notificationId) {
    constexpr const char* operation = "OnLocalNotificationCanceled";
    return Perform({CheckRunning(operation), CheckNotification(operation, templateName, notificationId)}, [&] {
        LogLocalNotification(templateName, notificationId, "d:canceled", std::nullopt);
        _hooks->RaiseLocalNotificationCanceled(templateName, notificationId);
    });
}

bool AnalyticsService::OnLocalNotificationClicked(const std::string& templateName, const std::string& notificationId) {
    constexpr const char* operation = "OnLocalNotificationClicked";
    return Perform({CheckRunning(operation), CheckNotification(operation, templateName, notificationId)}, [&] {
        if (_sampler->ShouldTrackLocalNotification(templateName))
            Observe(Tracking().LogMessageClick(
                {.OverrideChannel = LocalNotificationChannel,
                 .ClickType1 = "click",
                 .OverrideTaxonomy = GetLocalNotificationTaxonomy(templateName, notificationId)}));
        _hooks->RaiseLocalNotificationClicked(templateName, notificationId);
    });
}

bool AnalyticsService::OnPushNotificationClicked(const std::string& sendKey) {
    constexpr const char* operation = "OnPushNotificationClicked";
    return Perform({CheckRunning(operation), CheckGiven(!sendKey.empty(), operation, "sendKey")}, [&] {
        if (_sampler->ShouldTrackPushNotification())
            Observe(Tracking().LogMessageClickSendKey({.SendKey = sendKey, .ClickType1 = "click"}));
        _hooks->RaisePushNotificationClicked(sendKey);
    });
}

}    // namespace Vantor::Metrics::Analytics
