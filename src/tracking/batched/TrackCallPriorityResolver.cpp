#include "tracking/batched/TrackCallPriorityResolver.h"

#include <algorithm>

#include "tracking/calls/TrackApi.h"

namespace Vantor::Orvik::Services::Track {

bool TrackCallPriorityResolver::IsHighPriorityTrackCall(const TrackCallBase& trackCall) const {
    static constexpr std::array Kinds{TrackApi::LogInstall,
                                      TrackApi::LogInstallSendKey,
                                      TrackApi::LogUninstall,
                                      TrackApi::LogSession,
                                      TrackApi::LogMilestone,
                                      TrackApi::LogLevel,
                                      TrackApi::LogLanguage,
                                      TrackApi::LogDemographic,
                                      TrackApi::LogPayment,
                                      TrackApi::LogEconomy,
                                      TrackApi::LogSocialNetworkTransition};
    return std::ranges::find(Kinds, trackCall.TrackType(), &TrackApi::TrackType) != Kinds.end();
}

}    // namespace Vantor::Orvik::Services::Track
