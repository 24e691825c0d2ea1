/*
 * Holds the plug-in handling common to both Android stores: class names, shared error texts,
 * guarded calls and the life of one initialization attempt. StartInitialization stores a wait,
 * starts its time limit and then connects; the attempt ends through EndInitialization, a failed
 * connect or the limit, whichever is first.
 */
#include "payments/stores/android/AndroidStoreCommon.h"

#include "engine/device/bridge.h"
#include "payments/support/RetryHelper.h"

namespace Vantor::Payments::IAP::Impl {

const char* AndroidStoreCommon::PluginClass(AndroidStore store) {
    return store == AndroidStore::Amazon ? "com.vantor.androidbillingpluginlibrary.AmazonBillingService"
                                         : "com.vantor.androidbillingpluginlibrary.GooglePlayBillingBridge";
}

bool AndroidStoreCommon::HasPlugin(AndroidStore store) { return engine::HasNativeClass(PluginClass(store)); }

std::string AndroidStoreCommon::GetMessageForNativeLogCode(int code) const {
    switch (code) {
        case UnexpectedException: return "Unexpected Exception occurred in the native plugin";
        case RemoteException: return "Remote Exception occurred in the native plugin due to connection error";
        case JsonException: return "Json parse exception occurred in the native plugin";
        default: return "Error message not found";
    }
}

PlainResult AndroidStoreCommon::CannotFinish(const std::string& reasons) {
    return Failed("Unable to Finish Transaction. Preconditions were not met. " + reasons);
}

bool AndroidStoreCommon::Tell(const PluginCall& call) {
    try {
        call();
        return true;
    } catch (const std::exception&) {
        engine::ReportException();
        return false;
    }
}

engine::Task<PlainResult> AndroidStoreCommon::StartInitialization(const PluginCall& connect,
                                                                  std::string timeoutMessage) {
    const Wait attempt;
    // Stored before connecting, so that a callback arriving during connect finds it. A new attempt
    // replaces an older one here, but TimeOut keeps its own copy, so the older one still ends.
    _initializationCompletionSource = attempt;
    engine::ReportIfFails(TimeOut(attempt, std::move(timeoutMessage)));
    try {
        // A plug-in that is missing or throws ends the attempt at once, with no need to wait for
        // the limit.
        connect();
    } catch (const std::exception&) { attempt.SetResult(FailedWithCurrentException()); }
    return attempt.Task();
}

engine::Task<> AndroidStoreCommon::TimeOut(Wait attempt, std::string message) {
    co_await Ended(InTime(attempt.Task(), _context.Settings->StoreInitTimeout, *_context.Settings));
    // The wait above also ends when the attempt is answered in time; then the answer must stand.
    if (!attempt.Task().IsDone()) attempt.SetResult(Failed(message));
}

std::optional<engine::Task<PlainResult>> AndroidStoreCommon::PendingInitialization() const {
    // An attempt that timed out is still stored but done, so it doesn't count as pending and a new
    // one can start.
    if (!_initializationCompletionSource || _initializationCompletionSource->Task().IsDone()) return {};
    return _initializationCompletionSource->Task();
}

void AndroidStoreCommon::EndInitialization(const PlainResult& result) {
    // Clears the member first, so a repeated callback does nothing.
    if (const auto attempt = std::exchange(_initializationCompletionSource, std::nullopt)) attempt->SetResult(result);
}

}    // namespace Vantor::Payments::IAP::Impl
