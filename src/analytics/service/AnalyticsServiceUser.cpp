#include "analytics/service/AnalyticsService.h"
#include "core_runtime/platform/DeviceInfoBase.h"
#include "engine/base/number_text.h"
#include "tracking/events/TelvoGameEvents.h"

namespace Vantor::Metrics::Analytics {

using Core::Platform::TriState;

static const char* WordFor(TriState state, const char* ifFalse, const char* ifTrue) {
    return state == TriState::Unknown ? "unknown" : state == TriState::True ? ifTrue : ifFalse;
}

static const char* EnvironmentName(Environment environment) {
    return environment == Environment::Development ? "Development"
           : environment == Environment::Sandbox   ? "Sandbox"
                                                   : "Production";
}

static Track::DemographicArgs DemographicCall(const Adapters::Demographic& person) {
    return {.Age = person.Age,
            .FirstName = person.FirstName,
            .LastName = person.LastName,
            .UserName = person.UserName,
            .Gender = Track::TrackEnums::StringToGender(person.Gender.value_or("")),
            .Email = person.Email,
            .Locale = person.Locale,
            .Timezone = person.Timezone,
            .AgeMax = person.AgeMax,
            .AgeMin = person.AgeMin,
            .Birthdate = person.Birthdate,
            .City = person.City,
            .State = person.State,
            .Country = person.Country,
            .Zip = person.Zipcode,
            .Ip = person.Ip,
            .IpCountry = person.IpCountry,
            .Phone = person.Phone,
            .PictureUrl = person.PictureURL,
            .EmailStatus = person.EmailStatus,
            .Education = person.Education};
}

bool AnalyticsService::OnUserAuthenticated(const Core::Util::Snid& snid) {
    return Perform(
        {CheckRunning("OnUserAuthenticated"),
         Preconditions::False(_authenticatedSnid.has_value(), "OnUserAuthenticated() has been called twice.")},
        [&] {
            _authenticatedSnid = snid;
            LogInstall();
            LogVisit();
            LogOSLanguage();
            LogDemographic();
            LogSku();
            LogNotifications();
            LogAssociate();
            _hooks->RaiseUserAuthenticated(snid);
        });
}

void AnalyticsService::LogInstall() const {
    if (_stored.Preferences->GetInt(_stored.InstalledKey) != 0) return;
    const std::int64_t firstStart = _stored.Preferences->GetLong(_stored.InstallTimeKey);
    const std::string& channel = _authenticatedSnid->ToString();
    Observe(Tracking().LogInstall(
                {.Channel = channel,
                 .OverrideFromTime = firstStart ? TimestampToDateTimeUtc(firstStart) : Track::OptionalTime()}),
            [preferences = _stored.Preferences, key = _stored.InstalledKey] { preferences->SetInt(key, 1); });

    Track::TelvoPlayerAuth event;
    event.SetClientId(static_cast<std::int32_t>(_state->CachedClientId));
    event.SetChannel(channel);
    if (firstStart) event.SetClientDeviceTs(firstStart);
    engine::ReportIfFails(Tracking().LogEvent(event.ToTrackEvent()));
}

void AnalyticsService::LogVisit() {
    const engine::DateTime now = _state->UtcNow();
    if (_lastVisitUtc + Settings().BetweenVisitLogTimeSpan > now) return;
    Observe(Tracking().LogVisit(
        {.IsActive = _afterStartInteractive, .Channel = _authenticatedSnid ? _authenticatedSnid->ToString() : ""}));
    _lastVisitUtc = now;
}

void AnalyticsService::LogPlayerActive() const {
    if (!_authenticatedSnid) return;
    Track::TelvoPlayerActive event;
    event.SetIsActive(_isAppInteractive);
    event.SetSNUid(_authenticatedSnid->ToString());
    engine::ReportIfFails(Tracking().LogEvent(event.ToTrackEvent()));
}

std::function<void()> AnalyticsService::IfDue(const std::string& key, engine::TimeSpan spacing) const {
    const std::int64_t now = DateTimeToTimestampUtc(_state->UtcNow());
    if (now < _stored.Preferences->GetInt(key) + spacing.Ticks() / engine::TimeSpan::TicksPerSecond) return nullptr;
    return [preferences = _stored.Preferences, key, now] { preferences->SetInt(key, static_cast<std::int32_t>(now)); };
}

void AnalyticsService::LogOSLanguage() const {
    if (const auto markDone = IfDue(_stored.LanguageKey, Settings().BetweenLanguageLogTimeSpan))
        Observe(Tracking().LogLanguage({.Language = _state->DeviceInfo->LocaleCode(),
                                        .Taxonomy = {.Kingdom = "os_locale"},
                                        .IsChanged = false}),
                markDone);
}

// The game fills in the player's name after its own sign-in, which comes later than the kit's.
void AnalyticsService::LogDemographic() {
    const Adapters::Demographic& person = *Settings().Demographic;
    _awaitsName = person.UserName.value_or("").empty() && person.FirstName.value_or("").empty();
    if (_awaitsName) return;
    if (const auto markDone = IfDue(_stored.DemographicKey, Settings().BetweenDemographicLogTimeSpan))
        Observe(Tracking().LogDemographic(DemographicCall(person)), markDone);
}

void AnalyticsService::LogNotifications() const {
    const auto& device = *_state->DeviceInfo;
    if (const auto markDone = IfDue(_stored.NotificationKey, Settings().BetweenNotificationLogTimeSpan))
        _state->CountInSession("notification", 1,
                               {.Kingdom = "game",
                                .Phylum = "push_notif",
                                .Class = "all",
                                .Family = WordFor(device.AreRemoteNotificationsEnabled(), "disabled", "enabled"),
                                .Genus = WordFor(device.AreNotificationsDisplayed(), "hidden", "displayed")},
                               markDone);
}

void AnalyticsService::LogSku() const {
    const auto& device = *_state->DeviceInfo;
    _state->CountInSession("sku", 1,
                           {.Kingdom = Settings().AppVersion,
                            .Phylum = device.OperatingSystem(),
                            .Class = _state->CachedDeviceModel,
                            .Family = _state->CachedCarrierName,
                            .Genus = device.ConnectionType()});
}

void AnalyticsService::LogAssociate() const {
    const auto& device = *_state->DeviceInfo;
    const char* isLimited = WordFor(device.IsAdTrackingEnabled(), "true", "false");
    for (const auto& [kind, identifier] :
         {std::pair("Android_id", device.AndroidId()), std::pair("Google_aid", device.GoogleAdvertisingId())})
        Observe(Tracking().LogAssociate({.Attribute = "unique_device_identifier",
                                         .Value1 = identifier,
                                         .Taxonomy = {.Kingdom = isLimited,
                                                      .Phylum = ClientVersion,
                                                      .Class = EnvironmentName(Settings().Environment),
                                                      .Family = kind,
                                                      .Genus = "Client"}}));

    const auto whole = [](float number) { return std::to_string(engine::ToWhole<std::int32_t>(number)); };
    const auto size = device.MainDisplaySize();
    Observe(Tracking().LogAssociate({.Attribute = "screen_details",
                                     .Value1 = "",
                                     .Taxonomy = {.Class = whole(size.Width) + "*" + whole(size.Height),
                                                  .Family = whole(device.MainDisplayDpi())}}));
}

}    // namespace Vantor::Metrics::Analytics
