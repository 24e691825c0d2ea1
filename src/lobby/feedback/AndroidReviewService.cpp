/*
 * Asks the store for its review sheet in two steps, request and launch, and opens the game's store
 * page when either fails. The launch needs the info that the request returns, so an answer without
 * info counts as a failure even when it has no error. Each failure is logged and ends the task.
 */
#include "lobby/feedback/AndroidReviewService.h"

#include "engine/assets/deployment.h"
#include "engine/device/review.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "shell/utils/UrlUtils.h"

namespace Tessaro {

// Without the phone's store nothing opens a "market:" address.
static void OpenStorePage(const std::string& error) {
    UrlUtils::OpenUrl(error == engine::Review::NoStoreError
                          ? Constants::AndroidStoreUrl()
                          : "market://details?id=" + engine::DeploymentValue("AndroidPackageName"));
}

engine::Task<> AndroidReviewService::RunReview() {
    // The copied pointer keeps the object alive across both awaits.
    const std::shared_ptr<engine::Review> store = engine::review;
    const engine::ReviewAnswer request = co_await store->RequestFlow();
    if (!request.error.empty()) {
        Logger::Warn("[AndroidReviewService] Failed to preload review prompt. Navigating to Google Play. {0}",
                     request.error);
        co_return OpenStorePage(request.error);
    }
    if (!request.info) {
        Logger::Warn("[AndroidReviewService] Failed to display review prompt - Play Review Info is null. "
                     "Navigating to Google Play.");
        co_return OpenStorePage(request.error);
    }
    const engine::ReviewAnswer launch = co_await store->LaunchFlow(*request.info);
    if (!launch.error.empty()) {
        Logger::Warn("[AndroidReviewService] Failed to display review prompt. Navigating to Google Play. {0}",
                     launch.error);
        co_return OpenStorePage(launch.error);
    }
    // Reached when the launch reports no error; whether the player wrote a review is not looked
    // at.
    Logger::Warn("[AndroidReviewService] Display Review Prompt Succeed!");
}

}    // namespace Tessaro
