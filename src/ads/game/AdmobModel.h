#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "ads/game/IRewardedAdService.h"
#include "engine/base/clock.h"
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// The backend's permission to watch one video for chips.
struct AdmobModel {
    RewardedVideoPlace Place = RewardedVideoPlace::None;
    std::string Id;
    int Remaining = 0;
    std::string Token;    // goes back with the timestamp when the video was watched
    std::int64_t Timestamp = 0;
    std::int64_t Reward = 0;
    std::string Uid;
    std::int64_t CooldownTime = 0;    // seconds until the video may be watched, as the backend answered
    double ReceivedAt = engine::clock.RealTime();

    std::int64_t CooldownLeft() const;
};

// Holds the AdmobModel that may be used next.
class AdmobModelList : public IClearable {
public:
    engine::Event<bool> OnListUpdated;    // false: the backend has no new video
    std::shared_ptr<const AdmobModel> LastVerifiedModel;

    const std::shared_ptr<const AdmobModel>& GetAdmobModel() const { return _activeModel; }    // may be null
    void AddAdmobModel(std::shared_ptr<const AdmobModel> model);    // null leaves the active one
    void RemoveAdmobModel();
    void Clear() override;
    int RemovalCount() const { return _removalCount; }    // if it changes during a request, the answer is outdated

private:
    std::shared_ptr<const AdmobModel> _activeModel;
    int _removalCount = 0;
};

}    // namespace Tessaro
