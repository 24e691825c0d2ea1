#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "analytics/state/GamePhase.h"
#include "core_runtime/util/Snid.h"
#include "engine/base/date_time.h"

// What the hooks tell their subscribers.
namespace Vantor::Metrics::Analytics {

struct TransactionInfo {
    std::string TransactionId{}, ReceiptData{}, ReceiptSignature{}, ProductId{};
};
enum class GameEconomy : std::int32_t { Free, Paid, MixedSpend };
enum class CodeFlowState : std::int32_t { Success, Failure, Missing };

struct AppStartedEventArgs {};
struct AppShutdownEventArgs {};
struct AppPausedEventArgs {};
struct AppResumedEventArgs {};
struct UserAuthenticatedEventArgs {
    Core::Util::Snid Snid;
};
struct SetGameLanguageEventArgs {
    std::string InGameLanguage;
};
struct StartInteractiveEventArgs {
    std::string UserData;
};
struct StopInteractiveEventArgs {};
struct HeartBeatEventArgs {};
struct TrackFrameTimeEventArgs {
    Analytics::GamePhase GamePhase;
    std::string UserData;
    double FrameTimeInMs;
};
struct RecordedEventArgs {
    Analytics::GamePhase GamePhase;
    std::string UserData, EventName, EventUserData;
    engine::TimeSpan Duration{};
    bool Discarded = false;
};
struct DiscardedRecordedEventArgs : RecordedEventArgs {};
struct CodeFlowEventArgs {
    Analytics::GamePhase GamePhase;
    std::string UserData, CodeFlowName, CodeFlowUserData;
    CodeFlowState State;
    std::optional<std::string> CodeFlowInfo;
};
struct MissingCodeFlowEventArgs : CodeFlowEventArgs {};
struct SuccessfulPurchaseEventArgs {
    Analytics::TransactionInfo TransactionInfo;
    std::string LocalCurrency;
    double PriceInLocalCurrency;
    std::string GameCurrency;
    double AmountOfGameCurrencyPurchased, PriceInUSD;
};
struct RenewSessionEventArgs {
    bool IsOffline;
};
struct CrashEventArgs {
    std::string CrashInfo;
};
struct LevelUpEventArgs {
    std::string Level;
};
struct FtueCompletedEventArgs {};
struct TutorialCompletedEventArgs {
    std::string TutorialName;
};
struct UserRegisteredEventArgs {
    Core::Util::Snid Snid;
};
struct CountEventArgs {
    std::string Counter;
    std::int32_t Value;
    std::vector<std::string> Parameters;
};
struct GameActionEventArgs {
    std::string GameAction;
    std::int32_t Value;
    std::vector<std::string> Parameters;
};
struct LocalNotificationScheduledEventArgs {
    std::string TemplateName, NotificationId;
    engine::DateTime UtcDeliveryTime;
};
struct LocalNotificationCanceledEventArgs {
    std::string TemplateName, NotificationId;
};
struct LocalNotificationClickedEventArgs {
    std::string TemplateName, NotificationId;
};
struct PushNotificationClickedEventArgs {
    std::string SendKey;
};
struct GameEconomyActionEventArgs {
    std::string Currency, CategoryAndFeaturePath;
    Analytics::GameEconomy GameEconomy;
    double Amount, BalanceAfter;
    std::optional<double> PaidAmountIfMixedSpend;
};

}    // namespace Vantor::Metrics::Analytics
