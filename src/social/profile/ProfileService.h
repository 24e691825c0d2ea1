#pragma once
#include <map>
#include <memory>
#include <optional>

#include "engine/base/event.h"
#include "engine/motion/tween.h"
#include "shell/screens/ILoadingController.h"
#include "social/profile/IProfileService.h"

namespace Tessaro {

struct IBasicPopupManager;
struct IRequestService;
struct ITimingManager;

// Fetches profiles from the game server, one at a time behind the loading overlay, and keeps each for a short while.
class ProfileService : public IProfileService {
public:
    using Profile = std::shared_ptr<const UserProfile>;
    static constexpr double CacheExpiryDuration = 30, ResponseExpiryDuration = 10;    // seconds

    explicit ProfileService(IServiceLocator& locator);
    engine::Task<Profile> GetProfile(std::int64_t uid) override;
    void ReceiveProfile(const Profile& profile) override;
    std::int64_t LastRequestedUid() const override { return _lastRequestedUid; }

private:
    struct CachedProfile {
        Profile UserProfile;
        engine::DateTime CacheTime;    // UTC
        bool IsFresh() const;
    };
    struct Request {
        std::int64_t uid;
        engine::TaskSource<Profile> answer = {};
        LoadingHold hold = {};
        engine::DelayedCall expiryTimer = {};
    };
    void OnResponseExpired();

    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    std::map<std::int64_t, CachedProfile> _cachedProfiles;
    std::int64_t _lastRequestedUid = 0;
    std::optional<Request> _ongoingRequest;
    engine::Subscription _onRequestsLost;
};

}    // namespace Tessaro
