#include "social/facebook/FacebookSdk.h"

#include <utility>

#include "engine/async/main_thread.h"
#include "engine/device/bridge.h"

namespace Tessaro {

namespace FacebookSdk {
namespace {

engine::NativeLink FindSdk() {
    try {
        return engine::NativeClass(ClassName);
    } catch (const engine::BridgeError&) { return nullptr; }
}

template <class T = void> T CallSdk(const char* method) {
    const engine::NativeLink sdk = FindSdk();
    return sdk ? sdk->Call<T>(method) : T();
}

std::optional<Result> ReadSdkResult(const std::optional<engine::NativeLink>& link) {
    if (!link) return std::nullopt;
    const engine::NativeObject& result = **link;
    return Result{result.Get<std::string>("error"), result.Get<bool>("cancelled"),
                  result.Get<std::string>("rawResult")};
}

template <class... Arguments> void AskSdk(const char* method, ResultHandler onResult, const Arguments&... arguments) {
    const engine::NativeLink sdk = FindSdk();
    if (!sdk) return engine::mainThread.Post([onResult] { onResult(std::nullopt); });
    const auto forward = [onResult](const std::optional<engine::NativeLink>& result) {
        onResult(ReadSdkResult(result));
    };
    sdk->Call(method, arguments..., engine::NativeProxy({{"onResult", forward}}));
}

}    // namespace

bool IsPresent() { return engine::HasNativeClass(ClassName); }
bool IsInitialized() { return CallSdk<bool>("isInitialized"); }
void Init(std::function<void()> onEnded) {
    AskSdk("initialize", [onEnded](const auto&) { onEnded(); });
}
void ActivateApp() { CallSdk("activateApp"); }
bool IsLoggedIn() { return CallSdk<bool>("isLoggedIn"); }

std::optional<AccessToken> CurrentAccessToken() {
    const auto link = CallSdk<std::optional<engine::NativeLink>>("getCurrentAccessToken");
    if (!link) return std::nullopt;
    const engine::NativeObject& token = **link;
    return AccessToken{token.Get<std::string>("token"), token.Get<std::string>("userId"),
                       token.Get<std::vector<std::string>>("permissions")};
}

void LogInWithReadPermissions(const std::vector<std::string>& permissions, ResultHandler onResult) {
    AskSdk("logInWithReadPermissions", std::move(onResult), permissions);
}

void LogOut() { CallSdk("logOut"); }
void GraphGet(const std::string& query, ResultHandler onResult) { AskSdk("graphGet", std::move(onResult), query); }

void AppRequest(const std::string& message, const std::vector<std::string>& to, const std::string& title,
                ResultHandler onResult) {
    AskSdk("appRequest", std::move(onResult), message, to, title);
}

void CanvasPay(const std::string& productUrl, const std::string& requestId, ResultHandler onResult) {
    constexpr int quantity = 1;
    AskSdk("canvasPay", std::move(onResult), productUrl, std::string("purchaseitem"), quantity, requestId);
}

}    // namespace FacebookSdk

}    // namespace Tessaro
