#pragma once
#include "core_runtime/results/MultiPreconditions.h"
#include "tracking/calls/TrackServiceConstants.h"
#include "tracking/calls/TrackUtils.h"

namespace Vantor::Orvik::Services::Track::TrackUtils {

// What the files of the call writers share.

namespace Key = TrackServiceConstants;
namespace Preconditions = Core::ErrorHandling::Preconditions;
using Core::ErrorHandling::MultiPreconditions;

inline bool HasText(const OptionalText& text) { return text && !text->empty(); }
template <class Id> bool HasIds(const std::optional<std::vector<Id>>& ids) { return ids && !ids->empty(); }

// An absent list fits any other.
inline bool AreOfOneLength(const KeshList& users, const PidList& players) {
    return !users || !players || users->size() == players->size();
}

}    // namespace Vantor::Orvik::Services::Track::TrackUtils
