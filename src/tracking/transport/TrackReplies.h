#pragma once
#include "sdk_services/common/ServiceClientBase.h"
#include "tracking/model/TrackEvent.h"
#include "tracking/model/TrackResults.h"

namespace Vantor::Orvik::Services::Track::TrackReplies {

// The backend's replies as results. A reply of the wrong shape gives one Error line, and a failure that is not to be
// tried again.

using TextReply = Common::ServiceClientResult<std::string>;
using JsonReply = Common::ServiceClientResult<engine::ValueMap>;

Result<> ExtractCallResult(const TextReply& content);
TrackMultiResult ExtractTrackMultiResult(const TextReply& content);
LogBatchOutcome ExtractLogBatchResult(const TrackCallList& trackCalls, const TextReply& content);
LogEventsOutcome ExtractLogEventsResult(const TrackEventList& trackEvents, const TextReply& content);
SendKeyResult ExtractSendKeyResult(const TextReply& content);
AnalyticsFlowResult ExtractAnalyticsFlowResult(const JsonReply& content);

}    // namespace Vantor::Orvik::Services::Track::TrackReplies
