#pragma once
#include "sdk_services/common/ServiceClientResult.h"
#include "sdk_services/varo/VaroResults.h"

namespace Vantor::Orvik::Services::Varo::VaroReplies {

// These functions throw for a reply that lacks a required member.
AssignmentsResult ReadAssignments(const Common::JsonResult& content);
LogEventsResult ReadLoggedEvents(const Common::JsonResult& content);

}    // namespace Vantor::Orvik::Services::Varo::VaroReplies
