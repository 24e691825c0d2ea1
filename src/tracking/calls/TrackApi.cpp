#include "tracking/calls/TrackApi.h"

#include <algorithm>

#include "engine/base/text.h"

namespace Vantor::Orvik::Services::Track {

const std::array<TrackApi, TrackApi::KindCount> TrackApi::TrackApis{Unknown,
                                                                    LogAppFriend,
                                                                    LogAssociate,
                                                                    LogAuth,
                                                                    LogCount,
                                                                    LogCountDetail,
                                                                    LogDemographic,
                                                                    LogEconomy,
                                                                    LogEncryptAssociate,
                                                                    LogGoodsPurchase,
                                                                    LogGoodsUse,
                                                                    LogInstall,
                                                                    LogInstallSendKey,
                                                                    LogLanguage,
                                                                    LogLevel,
                                                                    LogMessage,
                                                                    LogMessageClick,
                                                                    LogMessageClickSendKey,
                                                                    LogMessageSendKey,
                                                                    LogMilestone,
                                                                    LogNumFriends,
                                                                    LogPayment,
                                                                    LogPerf,
                                                                    LogPreInstall,
                                                                    LogPreinstallSendkey,
                                                                    LogSession,
                                                                    LogSocial,
                                                                    LogSocialNetworkTransition,
                                                                    LogUninstall,
                                                                    LogUserAgent,
                                                                    LogVersionTracker,
                                                                    LogVisit,
                                                                    LogVisitSendKey};

std::string TrackApi::Path() const {
    return "/track/log" + engine::ToUpper(TrackType.substr(0, 1)) + std::string(TrackType.substr(1));
}

const TrackApi& TrackApi::TrackApiByType(std::string_view trackType) {
    const auto found = std::ranges::find(TrackApis, trackType, &TrackApi::TrackType);
    return found == TrackApis.end() ? Unknown : *found;
}

}    // namespace Vantor::Orvik::Services::Track
