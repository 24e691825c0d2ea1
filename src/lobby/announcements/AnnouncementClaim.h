#pragma once
#include <functional>

#include "engine/base/event.h"
#include "shell/screens/ILoadingController.h"

namespace Tessaro {

class Announcements;
struct BonusAnnouncementModel;

// Claims the chips of an announcement behind the loading overlay, and takes it off the list even if that fails.
class AnnouncementClaim {
public:
    explicit AnnouncementClaim(IServiceLocator& locator);

    // Does nothing while one is under way.
    void Start(const std::shared_ptr<BonusAnnouncementModel>& announcement, std::function<void()> onEnded);
    void Abandon();    // the request goes on, but nobody waits for it

private:
    void End();

    const std::weak_ptr<IServiceLocator> _locator;
    const std::shared_ptr<Announcements> _announcements;
    const std::shared_ptr<ILoadingController> _loadingController;
    std::shared_ptr<BonusAnnouncementModel> _announcement;    // while it is claimed
    std::function<void()> _onEnded;
    LoadingHold _claimHold;
    engine::Subscription _onCompleted;
};

}    // namespace Tessaro
