#pragma once
#include "sdk_services/common/ServiceClientBase.h"
#include "tracking/model/TrackEvent.h"
#include "tracking/model/TrackResults.h"

namespace Vantor::Orvik::Services::Track::TrackReplies {

// The backend's replies as results. A reply of the wrong shape gives one Error line, and a failure that isn't retried.

using Common::JsonResult, Common::TextResult;

Result<> ExtractCallResult(const TextResult& content);
TrackMultiResult ExtractTrackMultiResult(const TextResult& content);
LogBatchOutcome ExtractLogBatchResult(const TrackCallList& trackCalls, const TextResult& content);
LogEventsOutcome ExtractLogEventsResult(const TrackEventList& trackEvents, const TextResult& content);
SendKeyResult ExtractSendKeyResult(const TextResult& content);
AnalyticsFlowResult ExtractAnalyticsFlowResult(const JsonResult& content);

}    // namespace Vantor::Orvik::Services::Track::TrackReplies
