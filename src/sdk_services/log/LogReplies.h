#pragma once
#include "sdk_services/common/ServiceClientResult.h"
#include "sdk_services/log/ILogService.h"

namespace Vantor::Orvik::Services::Log::LogReplies {

// These functions throw for a reply that lacks a required member.
LogResult ReadSingle(const Common::JsonResult& reply);
LogBatchResult ReadBatch(const Common::JsonResult& reply);

}    // namespace Vantor::Orvik::Services::Log::LogReplies
