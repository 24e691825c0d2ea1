#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Tessaro {

// The phone's Facebook SDK, over the native bridge. On a device without one nobody is logged in, and every call ends
// without a result. Handlers run once, in a later frame. Main thread only.
namespace FacebookSdk {

inline constexpr char ClassName[] = "FacebookSdk";

struct AccessToken {
    std::string TokenString, UserId;
    std::vector<std::string> Permissions;
};

struct Result {
    std::string Error;
    bool Cancelled = false;
    std::string RawResult;    // JSON
};
using ResultHandler = std::function<void(const std::optional<Result>&)>;

bool IsPresent();
bool IsInitialized();
void Init(std::function<void()> onEnded);    // whether it worked or not
void ActivateApp();
bool IsLoggedIn();
std::optional<AccessToken> CurrentAccessToken();
void LogInWithReadPermissions(const std::vector<std::string>& permissions, ResultHandler onResult);
void LogOut();
void GraphGet(const std::string& query, ResultHandler onResult);
void AppRequest(const std::string& message, const std::vector<std::string>& to, const std::string& title,
                ResultHandler onResult);
// Facebook's payment dialog in a browser, for one piece of the product at that address.
void CanvasPay(const std::string& productUrl, const std::string& requestId, ResultHandler onResult);

}    // namespace FacebookSdk

}    // namespace Tessaro
