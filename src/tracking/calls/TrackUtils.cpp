/*
 * Turns optional call arguments into JSON members and holds the checks and id rules that the call
 * writers share. The PutIfSet overloads drop what is absent, so a writer can list its optional
 * keys without testing each one first. Lists of ids pass through Put as arrays of texts, and the
 * two taxonomy writers send the same five fields under plain or override keys. The load id
 * functions keep the kind of an id in its lowest bit.
 */
#include "tracking/calls/TrackUtils.h"

#include <algorithm>
#include <limits>

#include "core_runtime/util/TimeUtil.h"
#include "engine/base/guid.h"
#include "tracking/calls/TrackServiceConstants.h"

namespace Vantor::Orvik::Services::Track::TrackUtils {

namespace Key = TrackServiceConstants;

namespace {

// An absent list leaves the key out, but a list that is present and empty still writes the key,
// with an empty array.
template <class Id> void PutIds(JsonFragment& json, std::string_view key, const std::optional<std::vector<Id>>& ids) {
    if (!ids) return;
    std::vector<std::string> texts;
    for (const Id& id : *ids) texts.push_back(id.ToString());
    Put(json, key, texts);
}

}    // namespace

void PutIfSet(JsonFragment& json, std::string_view key, const TrackValue& value, bool asString) {
    if (!value.IsSet()) return;
    // With asString the pointer is null, so std::get_if answers null for each kind and the chain
    // falls through to ToString. The whole number 5 then goes out as a text.
    const TrackValue::Storage* typed = asString ? nullptr : &value.Get();
    if (const auto* text = std::get_if<std::string_view>(typed)) json.Put(key, *text);
    else if (const auto* whole = std::get_if<std::int64_t>(typed)) json.Put(key, *whole);
    else if (const auto* real = std::get_if<double>(typed)) json.Put(key, *real);
    else if (const auto* flag = std::get_if<bool>(typed)) json.Put(key, *flag);
    else json.Put(key, value.ToString());
}

void PutIfSet(JsonFragment& json, std::string_view key, const OptionalTime& time) {
    if (time) json.Put(key, Core::Util::TimeUtil::DateTimeToTimestamp(*time));
}

void PutIfSet(JsonFragment& json, std::string_view key, const std::optional<Pid>& id) {
    PutIfSet(json, key, TrackValue(id), AsText);
}

void PutIfSet(JsonFragment& json, std::string_view key, const KeshList& ids) { PutIds(json, key, ids); }
void PutIfSet(JsonFragment& json, std::string_view key, const PidList& ids) { PutIds(json, key, ids); }

void Put(JsonFragment& json, std::string_view key, const std::vector<std::string>& texts) {
    json.ObjectKey(key);
    json.ArrayBegin();
    for (const std::string& text : texts) json.Write(text);
    json.ArrayEnd();
}

void WriteDeviceTime(JsonFragment& json, const OptionalTime& time) {
    // The clock is read when the call is written, not when its arguments were made.
    PutIfSet(json, Key::ClientDeviceTs, time ? time : Core::Util::TimeUtil::CurrentDateTime());
}

void WriteTaxonomy(JsonFragment& json, const Taxonomy& taxonomy) {
    PutIfSet(json, Key::Kingdom, taxonomy.Kingdom);
    PutIfSet(json, Key::Phylum, taxonomy.Phylum);
    PutIfSet(json, Key::Class, taxonomy.Class);
    PutIfSet(json, Key::Family, taxonomy.Family);
    PutIfSet(json, Key::Genus, taxonomy.Genus);
}

void WriteOverrideTaxonomy(JsonFragment& json, const Taxonomy& taxonomy) {
    PutIfSet(json, Key::OverrideKingdom, taxonomy.Kingdom);
    PutIfSet(json, Key::OverridePhylum, taxonomy.Phylum);
    PutIfSet(json, Key::OverrideClass, taxonomy.Class);
    PutIfSet(json, Key::OverrideFamily, taxonomy.Family);
    PutIfSet(json, Key::OverrideGenus, taxonomy.Genus);
}

bool VerifyEncryptAssociateFields(const std::vector<std::string>& fields) {
    // The empty list needs its own test, because all_of is true for no elements. Repeated names
    // pass.
    return !fields.empty() && std::ranges::all_of(fields, [](std::string_view field) {
        return std::ranges::count(Key::EncryptAssociateAllowedEncryptFields, field) > 0;
    });
}

std::int64_t GenerateAppLoadId(bool generateForServer) {
    const std::int64_t random = engine::Guid::Random().LastEight();
    // Setting the lowest bit turns 6 into 7 and leaves 7 as it is.
    return generateForServer ? ComputeServerLoadId(random) : random | 1;
}

// Clearing the lowest bit turns 7 into 6 and -3 into -4. The smallest int64, whose negation would
// overflow, is moved up by 2, which keeps the result even.
std::int64_t ComputeServerLoadId(std::int64_t appLoadId) {
    const std::int64_t even = appLoadId & ~std::int64_t{1};
    return even == std::numeric_limits<std::int64_t>::min() ? even + 2 : even;
}

}    // namespace Vantor::Orvik::Services::Track::TrackUtils
