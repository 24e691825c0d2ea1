#pragma once
#include "tracking/calls/TrackCallKinds.h"
#include "tracking/calls/TrackMessageArgs.h"
#include "tracking/model/TrackCall.h"

namespace Vantor::Orvik::Services::Track::TrackUtils {

// Each writes the members of its call. When a check of the arguments fails it writes nothing and answers false.
#define WRITER(Name, Write) bool Write(JsonFragment& json, const Name##Args& args);
TRACK_CALLS(WRITER)
#undef WRITER
bool WriteBuildSendKey(JsonFragment& json, const BuildSendKeyArgs& args);
bool WriteRebuildSendKey(JsonFragment& json, const RebuildSendKeyArgs& args);

inline constexpr bool AsText = true;

// These write nothing for what is absent, and for an empty text. Player ids and the ids of lists are always texts.
void PutIfSet(JsonFragment& json, std::string_view key, const TrackValue& value, bool asString = false);
void PutIfSet(JsonFragment& json, std::string_view key, const OptionalTime& time);    // in Unix seconds
void PutIfSet(JsonFragment& json, std::string_view key, const std::optional<Pid>& id);
void PutIfSet(JsonFragment& json, std::string_view key, const KeshList& ids);
void PutIfSet(JsonFragment& json, std::string_view key, const PidList& ids);

void Put(JsonFragment& json, std::string_view key, const std::vector<std::string>& texts);
void WriteDeviceTime(JsonFragment& json, const OptionalTime& time);    // the current one when none is given
void WriteTaxonomy(JsonFragment& json, const Taxonomy& taxonomy);
void WriteOverrideTaxonomy(JsonFragment& json, const Taxonomy& taxonomy);

bool VerifyEncryptAssociateFields(const std::vector<std::string>& fields);

std::int64_t GenerateAppLoadId(bool generateForServer = false);    // odd for a client, even for a server
std::int64_t ComputeServerLoadId(std::int64_t appLoadId);

}    // namespace Vantor::Orvik::Services::Track::TrackUtils
