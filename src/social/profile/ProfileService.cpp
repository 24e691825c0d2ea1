#include "social/profile/ProfileService.h"

#include <utility>

#include "engine/base/clock.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/requests/IRequestService.h"
#include "shell/events/ITimingManager.h"
#include "shell/screens/Messages.h"
#include "shell/utils/IsRecent.h"
#include "shell/utils/Util.h"

namespace Tessaro {

ProfileService::ProfileService(IServiceLocator& locator)
    : _requestService(locator.Require<IRequestService>())
    , _loadingController(locator.Require<ILoadingController>())
    , _timingManager(locator.Require<ITimingManager>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _onRequestsLost(locator.Require<IRemoteLayer>()->RequestsLost.Subscribe(
          [this] { const auto lost = std::exchange(_ongoingRequest, std::nullopt); })) {}

bool ProfileService::CachedProfile::IsFresh() const {
    return IsRecent(CacheTime, engine::TimeSpan::FromSeconds(CacheExpiryDuration));
}

engine::Task<ProfileService::Profile> ProfileService::GetProfile(std::int64_t uid) {
    _lastRequestedUid = uid;
    if (const auto cached = _cachedProfiles.find(uid); cached != _cachedProfiles.end() && cached->second.IsFresh())
        return engine::Task<Profile>::From(cached->second.UserProfile);

    Request request{.uid = uid, .hold = _loadingController->Hold()};
    request.expiryTimer = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(ResponseExpiryDuration),
                                                     [this] { OnResponseExpired(); });
    const auto answer = request.answer.Task();
    const auto replaced = std::exchange(_ongoingRequest, std::move(request));    // destroyed last: frees its waiters
    _requestService->SendFetchUserProfile(std::to_string(uid));
    return answer;
}

void ProfileService::ReceiveProfile(const Profile& profile) {
    std::erase_if(_cachedProfiles, [](const auto& cached) { return !cached.second.IsFresh(); });
    _cachedProfiles[profile->Uid] = {profile, engine::clock.UtcNow()};
    if (!_ongoingRequest || _ongoingRequest->uid != profile->Uid) return;    // a late answer that nobody awaits

    // The caller goes on inside SetResult, and may ask again.
    Request answered = *std::exchange(_ongoingRequest, std::nullopt);
    answered.hold = nullptr;
    answered.answer.SetResult(profile);
}

void ProfileService::OnResponseExpired() {
    const auto unanswered = std::exchange(_ongoingRequest, std::nullopt);
    Messages::ShowOnTop(*_basicPopupManager, Util::Localized("generic_error"), PopupButtonType::Close);
}

}    // namespace Tessaro
