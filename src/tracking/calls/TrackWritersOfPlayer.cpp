/*
 * Writes the JSON members of the calls about language, demographics, sign-in, associations,
 * visits, sessions, installs and user agents. Checks come first where a call has them, then the
 * required members, the device time and the optional members. Several of these calls have no
 * precondition and so answer true even when the time is their only member. Ids marked AsText go
 * out as texts whatever kind of value they hold, so adding or dropping that mark changes the wire
 * format.
 */
#include "engine/base/text.h"
#include "tracking/calls/TrackWriting.h"

namespace Vantor::Orvik::Services::Track::TrackUtils {

// The calls about who the player is, how they came and how long they stay.

bool WriteLanguage(JsonFragment& json, const LanguageArgs& args) {
    // An absent language and an empty one are refused alike, before anything is written.
    if (!Preconditions::True(HasText(args.Language), "!string.IsNullOrEmpty(language)")) return false;
    json.Put(Key::Language, args.Language);
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::Value1, args.Value1);
    PutIfSet(json, Key::Value2, args.Value2);
    PutIfSet(json, Key::IsChanged, args.IsChanged);
    WriteTaxonomy(json, args.Taxonomy);
    return true;
}

bool WriteDemographic(JsonFragment& json, const DemographicArgs& args) {
    constexpr std::size_t LongestEducation = 45;
    // The length is counted in UTF-16 units, not in bytes or visible characters. A character
    // outside the basic plane takes two units, so 43 letters and one emoji of that kind make 45
    // and pass, while 44 letters and the same emoji make 46 and fail. An absent education counts
    // as empty and passes.
    if (!Preconditions::True(engine::Utf16Length(args.Education.value_or("")) <= LongestEducation,
                             "education == null || education.Length <= 45"))
        return false;
    // The members up to the timezone are written without a test for being set. Empty or zero
    // values among them don't make the call fail.
    json.Put(Key::Age, args.Age);
    json.Put(Key::FirstName, args.FirstName);
    json.Put(Key::LastName, args.LastName);
    json.Put(Key::UserName, args.UserName);
    json.Put(Key::Gender, TrackEnums::StringValue(args.Gender));
    json.Put(Key::Email, args.Email);
    json.Put(Key::Locale, args.Locale);
    json.Put(Key::Timezone, args.Timezone);
    WriteDeviceTime(json, args.ClientDeviceTs);
    // The age bounds are forced to text, so a bound of 18 is sent as a text and not as a number.
    PutIfSet(json, Key::AgeMax, args.AgeMax, AsText);
    PutIfSet(json, Key::AgeMin, args.AgeMin, AsText);
    PutIfSet(json, Key::City, args.City);
    PutIfSet(json, Key::State, args.State);
    PutIfSet(json, Key::Country, args.Country);
    PutIfSet(json, Key::Zip, args.Zip);
    PutIfSet(json, Key::IP, args.Ip);
    PutIfSet(json, Key::IPCountry, args.IpCountry);
    PutIfSet(json, Key::Phone, args.Phone);
    PutIfSet(json, Key::PictureUrl, args.PictureUrl);
    PutIfSet(json, Key::EmailStatus, args.EmailStatus);
    PutIfSet(json, Key::Education, args.Education);
    // Only the calendar date is sent, with year, month and day in that order, such as 1990-03-07.
    // An absent birthdate leaves the key out.
    if (args.Birthdate) json.Put(Key::BirthDate, args.Birthdate->ToText("yyyy-MM-dd"));
    return true;
}

bool WriteAuth(JsonFragment& json, const AuthArgs& args) {
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::AuthFlow, args.AuthFlow);
    PutIfSet(json, Key::AuthTime, args.AuthTime);
    // The status is forced to text here and so is the connected kesh below, while the connected
    // snid keeps the kind its value holds.
    PutIfSet(json, Key::SsoStatus, args.SsoStatus, AsText);
    PutIfSet(json, Key::IP, args.Ip);
    PutIfSet(json, Key::ConnectedSnUid, args.ConnectedSnUid);
    PutIfSet(json, Key::ConnectedSnid, args.ConnectedSnid);
    PutIfSet(json, Key::ConnectedKesh, args.ConnectedKesh, AsText);
    PutIfSet(json, Key::SessionId, args.SessionId);
    return true;
}

bool WriteAssociate(JsonFragment& json, const AssociateArgs& args) {
    if (!Preconditions::True(HasText(args.Attribute), "!string.IsNullOrEmpty(attribute)")) return false;
    json.Put(Key::Attribute, args.Attribute);
    // Only the attribute is checked. The first value is written without a test, while values 2 to
    // 4 are left out when unset.
    json.Put(Key::Value1, args.Value1);
    WriteDeviceTime(json, args.ClientDeviceTs);
    WriteTaxonomy(json, args.Taxonomy);
    PutIfSet(json, Key::Value2, args.Value2);
    PutIfSet(json, Key::Value3, args.Value3);
    PutIfSet(json, Key::Value4, args.Value4);
    // The override snid is sent as text even when it holds a number. The kesh on the next line has
    // no such mark and keeps its own kind.
    PutIfSet(json, Key::OverrideSnid, args.OverrideSnid, AsText);
    PutIfSet(json, Key::Kesh, args.Kesh);
    return true;
}

// Like WriteAssociate in shape, but it sends a key and a value together with the list of fields to
// encrypt. The names in that list must come from the allowed set, and the list can't be empty. No
// encryption happens here: the value is written as it was given.
bool WriteEncryptAssociate(JsonFragment& json, const EncryptAssociateArgs& args) {
    // The three checks are all evaluated before the outcome is read, so a call with several bad
    // arguments fails on each of them and not just on the first.
    MultiPreconditions checks;
    checks.True(VerifyEncryptAssociateFields(args.EncryptFields), "invalid encryptFields array");
    checks.True(HasText(args.Key), "!string.IsNullOrEmpty(key)");
    checks.True(HasText(args.Value), "!string.IsNullOrEmpty(value)");
    if (!checks.IsSuccessful()) return false;
    // This is the free Put for lists, which writes an array. The checks above ensure that the
    // array has at least one entry.
    Put(json, Key::EncryptFields, args.EncryptFields);
    // The first Key is the alias of the constants namespace, the second a constant inside it.
    json.Put(Key::Key, args.Key);
    json.Put(Key::Value, args.Value);
    WriteDeviceTime(json, args.ClientDeviceTs);
    WriteTaxonomy(json, args.Taxonomy);
    PutIfSet(json, Key::Value3, args.Value3);
    PutIfSet(json, Key::Value4, args.Value4);
    PutIfSet(json, Key::OverrideSnid, args.OverrideSnid, AsText);
    PutIfSet(json, Key::Kesh, args.Kesh);
    return true;
}

bool WriteSocialNetworkTransition(JsonFragment& json, const SocialNetworkTransitionArgs& args) {
    WriteDeviceTime(json, args.ClientDeviceTs);
    // The prior network has no keys of its own: its snid travels as the second value and its kesh
    // as the third, the latter as text. Whoever reads this call must know that mapping.
    PutIfSet(json, Key::Value2, args.PriorSnid);
    PutIfSet(json, Key::Value3, args.PriorKesh, AsText);
    return true;
}

bool WriteVisit(JsonFragment& json, const VisitArgs& args) {
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::Channel, args.Channel);
    PutIfSet(json, Key::IsActive, args.IsActive);
    PutIfSet(json, Key::FromKesh, args.FromKesh, AsText);
    PutIfSet(json, Key::FromSnid, args.FromSnid);
    PutIfSet(json, Key::FromTs, args.FromTs);
    PutIfSet(json, Key::ExternalSendId, args.ExternalSendId);
    PutIfSet(json, Key::FromPlayerId, args.FromPlayerId);
    WriteTaxonomy(json, args.Taxonomy);
    return true;
}

bool WriteVisitSendKey(JsonFragment& json, const VisitSendKeyArgs& args) {
    WriteDeviceTime(json, args.ClientDeviceTs);
    // The send key is optional here: an empty one is left out and the call still succeeds.
    // WriteInstallSendKey refuses the call in that case.
    PutIfSet(json, Key::SendKey, args.SendKey);
    PutIfSet(json, Key::IsActive, args.IsActive);
    PutIfSet(json, Key::OverrideAppId, args.OverrideAppId);
    return true;
}

bool WriteSession(JsonFragment& json, const SessionArgs& args) {
    // Start and end are left out when absent. Unlike the device time below, they don't fall back
    // to the current time.
    PutIfSet(json, Key::StartTs, args.StartTs);
    PutIfSet(json, Key::EndTs, args.EndTs);
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::Attribute1, args.Attribute1);
    PutIfSet(json, Key::ActiveTime, args.ActiveTime);
    WriteTaxonomy(json, args.Taxonomy);
    return true;
}

bool WriteInstall(JsonFragment& json, const InstallArgs& args) {
    json.Put(Key::Channel, args.Channel);
    // As in WriteCount, the override time is sent under the device time key.
    WriteDeviceTime(json, args.OverrideFromTime);
    WriteTaxonomy(json, args.Taxonomy);
    PutIfSet(json, Key::ExternalSendId, args.ExternalSendId);
    PutIfSet(json, Key::SendKey, args.SendKey);
    PutIfSet(json, Key::FromPlayerId, args.FromPlayerId);
    return true;
}

// Also does the work for WritePreinstallSendKey, so a change to the members or to the check here
// alters both calls.
bool WriteInstallSendKey(JsonFragment& json, const InstallSendKeyArgs& args) {
    if (!Preconditions::True(HasText(args.SendKey), "!string.IsNullOrEmpty(sendKey)")) return false;
    json.Put(Key::SendKey, args.SendKey);
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::ExternalSendId, args.ExternalSendId);
    return true;
}

bool WritePreinstall(JsonFragment& json, const PreInstallArgs& args) {
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::FromPlayerId, args.FromPlayerId);
    WriteTaxonomy(json, args.Taxonomy);
    return true;
}

bool WritePreinstallSendKey(JsonFragment& json, const PreinstallSendkeyArgs& args) {
    // The braces fill the arguments by position: send key, external send id, device time.
    // Reordering the members of InstallSendKeyArgs means reordering this list too.
    return WriteInstallSendKey(json, {args.SendKey, args.ExternalSendId, args.ClientDeviceTs});
}

// The device time is the whole content of this call.
bool WriteUninstall(JsonFragment& json, const UninstallArgs& args) {
    WriteDeviceTime(json, args.ClientDeviceTs);
    return true;
}

bool WriteUserAgent(JsonFragment& json, const UserAgentArgs& args) {
    // Browser, version and system are sent as the caller gave them; nothing is parsed out of the
    // user agent text.
    if (!Preconditions::True(HasText(args.UserAgent), "!string.IsNullOrEmpty(userAgent)")) return false;
    json.Put(Key::UserAgent, args.UserAgent);
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::Browser, args.Browser);
    PutIfSet(json, Key::Version, args.Version);
    PutIfSet(json, Key::Os, args.Os);
    PutIfSet(json, Key::Locale, args.Locale);
    return true;
}

}    // namespace Vantor::Orvik::Services::Track::TrackUtils
