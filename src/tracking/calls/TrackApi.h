#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace Vantor::Orvik::Services::Track {

// A kind of call that the backend knows.
struct TrackApi {
    static constexpr std::size_t KindCount = 33;

    std::int16_t Id;
    std::string_view TrackType;

    std::string Path() const;    // where a single call goes: "/track/logCount"
    friend bool operator==(const TrackApi& a, const TrackApi& b) { return a.Id == b.Id; }

    static const TrackApi& TrackApiByType(std::string_view trackType);    // Unknown for any other text
    static const std::array<TrackApi, KindCount> TrackApis;               // in the order of their ids

    static const TrackApi Unknown, LogAppFriend, LogAssociate, LogAuth, LogCount, LogCountDetail, LogDemographic,
        LogEconomy, LogEncryptAssociate, LogGoodsPurchase, LogGoodsUse, LogInstall, LogInstallSendKey, LogLanguage,
        LogLevel, LogMessage, LogMessageClick, LogMessageClickSendKey, LogMessageSendKey, LogMilestone, LogNumFriends,
        LogPayment, LogPerf, LogPreInstall, LogPreinstallSendkey, LogSession, LogSocial, LogSocialNetworkTransition,
        LogUninstall, LogUserAgent, LogVersionTracker, LogVisit, LogVisitSendKey;
};

inline constexpr TrackApi TrackApi::Unknown{0, "unknown"};
inline constexpr TrackApi TrackApi::LogAppFriend{1, "appFriend"};
inline constexpr TrackApi TrackApi::LogAssociate{2, "associate"};
inline constexpr TrackApi TrackApi::LogAuth{3, "auth"};
inline constexpr TrackApi TrackApi::LogCount{4, "count"};
inline constexpr TrackApi TrackApi::LogCountDetail{5, "countDetail"};
inline constexpr TrackApi TrackApi::LogDemographic{6, "demographic"};
inline constexpr TrackApi TrackApi::LogEconomy{7, "economy"};
inline constexpr TrackApi TrackApi::LogEncryptAssociate{8, "encryptAssociate"};
inline constexpr TrackApi TrackApi::LogGoodsPurchase{9, "goodsPurchase"};
inline constexpr TrackApi TrackApi::LogGoodsUse{10, "goodsUse"};
inline constexpr TrackApi TrackApi::LogInstall{11, "install"};
inline constexpr TrackApi TrackApi::LogInstallSendKey{12, "installSendKey"};
inline constexpr TrackApi TrackApi::LogLanguage{13, "language"};
inline constexpr TrackApi TrackApi::LogLevel{14, "level"};
inline constexpr TrackApi TrackApi::LogMessage{15, "message"};
inline constexpr TrackApi TrackApi::LogMessageClick{16, "messageClick"};
inline constexpr TrackApi TrackApi::LogMessageClickSendKey{17, "messageClickSendKey"};
inline constexpr TrackApi TrackApi::LogMessageSendKey{18, "messageSendKey"};
inline constexpr TrackApi TrackApi::LogMilestone{19, "milestone"};
inline constexpr TrackApi TrackApi::LogNumFriends{20, "numFriends"};
inline constexpr TrackApi TrackApi::LogPayment{21, "payment"};
inline constexpr TrackApi TrackApi::LogPerf{22, "perf"};
inline constexpr TrackApi TrackApi::LogPreInstall{23, "preInstall"};
inline constexpr TrackApi TrackApi::LogPreinstallSendkey{24, "preinstallSendkey"};
inline constexpr TrackApi TrackApi::LogSession{25, "session"};
inline constexpr TrackApi TrackApi::LogSocial{26, "social"};
inline constexpr TrackApi TrackApi::LogSocialNetworkTransition{27, "socialNetworkTransition"};
inline constexpr TrackApi TrackApi::LogUninstall{28, "uninstall"};
inline constexpr TrackApi TrackApi::LogUserAgent{29, "userAgent"};
inline constexpr TrackApi TrackApi::LogVersionTracker{30, "versionTracker"};
inline constexpr TrackApi TrackApi::LogVisit{31, "visit"};
inline constexpr TrackApi TrackApi::LogVisitSendKey{32, "visitSendKey"};

}    // namespace Vantor::Orvik::Services::Track
