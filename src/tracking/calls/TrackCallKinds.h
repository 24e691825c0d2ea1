#pragma once

namespace Vantor::Orvik::Services::Track {

// Every call of the tracking API with the writer of its members. CALL(Count, WriteCount) stands for the record
// CountArgs, the kind TrackApi::LogCount, TrackServiceBase::LogCount and TrackCallFactoryBase::CreateCountTrack.
#define TRACK_CALLS(CALL)                                       \
    CALL(AppFriend, WriteAppFriend)                             \
    CALL(Associate, WriteAssociate)                             \
    CALL(Auth, WriteAuth)                                       \
    CALL(Count, WriteCount)                                     \
    CALL(CountDetail, WriteCountDetail)                         \
    CALL(Demographic, WriteDemographic)                         \
    CALL(Economy, WriteEconomy)                                 \
    CALL(EncryptAssociate, WriteEncryptAssociate)               \
    CALL(GoodsPurchase, WriteGoodsPurchase)                     \
    CALL(GoodsUse, WriteGoodsUse)                               \
    CALL(Install, WriteInstall)                                 \
    CALL(InstallSendKey, WriteInstallSendKey)                   \
    CALL(Language, WriteLanguage)                               \
    CALL(Level, WriteLevel)                                     \
    CALL(Message, WriteMessage)                                 \
    CALL(MessageClick, WriteMessageClick)                       \
    CALL(MessageClickSendKey, WriteMessageClickSendKey)         \
    CALL(MessageSendKey, WriteMessageSendKey)                   \
    CALL(Milestone, WriteMilestone)                             \
    CALL(NumFriends, WriteNumFriends)                           \
    CALL(Payment, WritePayment)                                 \
    CALL(Perf, WritePerf)                                       \
    CALL(PreInstall, WritePreinstall)                           \
    CALL(PreinstallSendkey, WritePreinstallSendKey)             \
    CALL(Session, WriteSession)                                 \
    CALL(Social, WriteSocial)                                   \
    CALL(SocialNetworkTransition, WriteSocialNetworkTransition) \
    CALL(Uninstall, WriteUninstall)                             \
    CALL(UserAgent, WriteUserAgent)                             \
    CALL(Visit, WriteVisit)                                     \
    CALL(VisitSendKey, WriteVisitSendKey)

}    // namespace Vantor::Orvik::Services::Track
