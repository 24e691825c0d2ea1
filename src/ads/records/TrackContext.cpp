/*
 * Turns a tracking call's plain texts into optional ones and formats them as one line. The
 * constructor passes each text through EmptyStringToNull, so a call with value "" gives an absent
 * Value, while "5" stays "5". ToString numbers its placeholders {0} to {7} in argument order.
 */
#include "ads/records/TrackContext.h"

#include "ads/records/Utils.h"
#include "engine/base/format.h"

namespace Vantor::Ads::Engine {

using Utils::EmptyStringToNull;

TrackContext::TrackContext(const TrackCall& call)
    : Counter(EmptyStringToNull(call.counter))
    , Kingdom(EmptyStringToNull(call.kingdom))
    , Phylum(EmptyStringToNull(call.phylum))
    , Clazz(EmptyStringToNull(call.clazz))
    , Family(EmptyStringToNull(call.family))
    , Genus(EmptyStringToNull(call.genus))
    , Value(EmptyStringToNull(call.value))
    , Milestone(EmptyStringToNull(call.milestone)) {}

std::string TrackContext::ToString() const {
    return engine::Format("counter:{0} kingdom:{1} phylum:{2} class:{3} family:{4} genus:{5} value:{6} milestone:{7}",
                          Counter, Kingdom, Phylum, Clazz, Family, Genus, Value, Milestone);
}

}    // namespace Vantor::Ads::Engine
