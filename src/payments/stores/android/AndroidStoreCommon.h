#pragma once
#include <optional>
#include <string>

#include "payments/models/AndroidStore.h"
#include "payments/stores/StoreCommon.h"

namespace Vantor::Payments::IAP::Impl {

// What the two adapters over the Android billing plug-in share.
class AndroidStoreCommon : public StoreCommon {
public:
    static constexpr int UnexpectedException = 10000, RemoteException = 10001, JsonException = 10002;

    static bool HasPlugin(AndroidStore store);    // whether this device has it: without it nobody can buy there

    std::string GetMessageForNativeLogCode(int code) const override;

protected:
    using StoreCommon::StoreCommon;

    static const char* PluginClass(AndroidStore store);
    static PlainResult CannotFinish(const std::string& reasons);
    // For calls whose answer nobody waits for: a failure goes to the console, and the call says false.
    static bool Tell(const PluginCall& call);

    engine::Task<PlainResult> StartInitialization(const PluginCall& connect, std::string timeoutMessage);
    std::optional<engine::Task<PlainResult>> PendingInitialization() const;
    void EndInitialization(const PlainResult& result);

private:
    engine::Task<> TimeOut(Wait attempt, std::string message);

    std::optional<Wait> _initializationCompletionSource;
};

}    // namespace Vantor::Payments::IAP::Impl
