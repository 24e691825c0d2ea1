/*
 * Writes a queued track event as JSON followed by a comma, a type and a version, and restores it
 * from the JSON and that trailing text. Serialize picks the form by whether the job wraps a call;
 * Deserialize picks the reader by the trailing text and hands the stored map to RestoreCall or
 * RestoreEvent. Both readers check the members before building anything and drop a result that
 * isn't valid.
 */
#include "tracking/storage/TrackJobSerializer.h"

#include "core_runtime/json/Json.h"
#include "core_runtime/results/Preconditions.h"
#include "core_runtime/util/CollectionsUtil.h"
#include "engine/base/text.h"
#include "engine/json/json.h"

namespace Vantor::Orvik::Services::Track {

namespace Json = Core::JsonUtil::Json;
namespace Preconditions = Core::ErrorHandling::Preconditions;
namespace Read = Core::Util::CollectionsUtil;

namespace {

// These names and versions are in lines already stored, so changing one makes such lines
// unreadable or loses the value kept under it.
constexpr const char *CallVersion = "v1", *EventVersion = "v2", *AttributeDelimiter = "|";
constexpr const char *TrackCallKey = "trackCall", *TrackEventKey = "trackEvent", *EventNameKey = "eventName",
                     *EventVersionKey = "eventVersion", *HighPriorityKey = "isHPEvent", *UuidKey = "bUuid",
                     *IndexKey = "bIndex", *TagKey = "tag";

void AddPosition(engine::ValueMap& stored, const std::string& uuid, std::int32_t index) {
    // Without a uuid the index means nothing, so both are left out and the readers see the job as
    // not yet placed in a batch.
    if (uuid.empty()) return;
    stored.Set(UuidKey, uuid);
    stored.Set(IndexKey, index);
}

// Each of the two readers lets something pass that the other refuses.
bool AreWholeMembers(const std::string& members) try {
    // The members are stored without their outer braces, so the second reader gets them added:
    // "a":1 is read as {"a":1}.
    JsonFragment tokens(members);
    engine::ReadJson<engine::ValueMap>("{" + members + "}");
    return true;
} catch (const std::exception&) { return false; }

}    // namespace

TrackJobSerializer::TrackJobSerializer(std::shared_ptr<const TrackCallFactoryBase> trackCallFactory)
    : _trackCallFactory(std::move(trackCallFactory)) {
    // A missing factory is reported here, and RestoreCall then returns none; RestoreEvent doesn't
    // need one.
    Preconditions::NotNull(_trackCallFactory, "trackCallFactory");
}

std::string TrackJobSerializer::Serialize(const TrackJob& job) const {
    if (!Preconditions::NotNull(job, "job")) return {};
    engine::ValueMap stored;
    const auto& call = job->TrackCall();
    if (call) {
        stored.Set(TrackCallKey, call->SerializeData());
        AddPosition(stored, call->BatchUuid, call->BatchIndex);
        // None is left out, and a line without the key is read back as tag 0.
        if (const auto tag = call->Tag(); tag != TrackCallTag::None) stored.Set(TagKey, static_cast<std::int32_t>(tag));
    } else {
        stored = {{EventNameKey, job->EventName()},
                  {EventVersionKey, job->EventVersion()},
                  {HighPriorityKey, job->HighPriority()},
                  {TrackEventKey, job->SerializeData()}};
        AddPosition(stored, job->BatchUuid(), job->BatchIndex());
    }
    // A builder's event has no type here, so its line ends in ",|v2", while a call of type count
    // ends in ",count|v1".
    return Json::Serialize(std::move(stored)) + "," + (call ? call->TrackType() : "") + AttributeDelimiter +
           (call ? CallVersion : EventVersion);
}

TrackJob TrackJobSerializer::Deserialize(const std::string& line, const std::string& additional) const {
    const std::string data = engine::RepairUtf8(line);    // a wrong byte would spoil its whole batch
    const auto attributes = engine::Split(additional, AttributeDelimiter);
    // Without a delimiter the line is in the old form: the data is the bare members and the
    // additional text is the type. Wrapping the data in a map lets RestoreCall treat it like a
    // newer call that has no position or tag.
    if (attributes.size() == 1) return RestoreCall({{TrackCallKey, data}}, additional);
    if (!Preconditions::True(attributes.size() == 2,
                             "invalid additional attributes count; expected = 1 or 2, actual = {0}", attributes.size()))
        return nullptr;

    const std::string& version = attributes[1];
    if (!Preconditions::True(version == CallVersion || version == EventVersion,
                             "invalid version; expected = {0} or {1}, actual = {2}", CallVersion, EventVersion,
                             version))
        return nullptr;
    const auto stored = Json::Deserialize(data).Map();
    if (!Preconditions::NotNull(stored, "Json.Deserialize({0}/data) is Dictionary<string, object>", version))
        return nullptr;
    return version == CallVersion ? RestoreCall(*stored, attributes[0]) : RestoreEvent(*stored);
}

TrackJob TrackJobSerializer::RestoreCall(const engine::ValueMap& stored, const std::string& type) const {
    const std::string members = Read::GetString(stored, TrackCallKey, ""), uuid = Read::GetString(stored, UuidKey, "");
    // The default of -1 marks a missing index, since 0 is accepted as a real one.
    const std::int32_t index = Read::GetInt(stored, IndexKey, -1);
    const auto tag = static_cast<TrackCallTag>(Read::GetInt(stored, TagKey, 0));
    if (!_trackCallFactory || !AreWholeMembers(members)) return nullptr;
    // A position counts only when uuid and index are both usable; a uuid with index -1 is restored
    // as a call without a position.
    const auto call = uuid.empty() || index < 0 ? _trackCallFactory->FromString(members, type, tag)
                                                : _trackCallFactory->FromString(members, type, uuid, index, tag);
    return call && call->IsValid() ? std::make_shared<TrackEvent>(call) : nullptr;
}

TrackJob TrackJobSerializer::RestoreEvent(const engine::ValueMap& stored) {
    const std::string members = Read::GetString(stored, TrackEventKey, ""), uuid = Read::GetString(stored, UuidKey, "");
    const std::int32_t index = Read::GetInt(stored, IndexKey, -1);
    if (!AreWholeMembers(members)) return nullptr;
    const auto event = std::make_shared<TrackEvent>(Read::GetString(stored, EventNameKey, ""),
                                                    Read::GetString(stored, EventVersionKey, ""), "{" + members + "}",
                                                    Read::GetBool(stored, HighPriorityKey, false));
    // Restoring the position lets a later reply be matched to this event by the same uuid and
    // index.
    if (!uuid.empty() && index >= 0) event->BatchUuidAndIndex(uuid, index);
    return event->IsValid() ? event : nullptr;
}

}    // namespace Vantor::Orvik::Services::Track
