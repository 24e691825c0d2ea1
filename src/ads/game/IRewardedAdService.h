#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/enum_names.h"
#include "engine/base/event.h"

namespace Tessaro {

enum class RewardedVideoPlace { None = 0, MainView = 1, DailyBonus = 2, FortuneWheel = 3, WatchAdPopup = 4, Any = 5 };
enum class RewardedVideoResult {
    NotLoaded = 0,
    Loaded = 1,
    Failed = 2,
    Cancelled = 3,
    Rewarded = 4,
    Playing = 5,
    ShowClick = 6,
    OnClose = 7,
    CcpaNotAllowed = 8
};

inline const engine::EnumNames& NamesOf(RewardedVideoPlace) {
    using enum RewardedVideoPlace;
    static const auto names = engine::MakeEnumNames<RewardedVideoPlace>({{None, "None"},
                                                                         {MainView, "MainView"},
                                                                         {DailyBonus, "DailyBonus"},
                                                                         {FortuneWheel, "FortuneWheel"},
                                                                         {WatchAdPopup, "WatchAdPopup"},
                                                                         {Any, "Any"}});
    return names;
}

// The screen that offers a reward for a video.
struct IAdRewardListener {
    virtual ~IAdRewardListener() = default;
    virtual std::int64_t GetRewardValue() const = 0;
};

// Videos that the player watches for a reward.
struct IRewardedAdService {
    virtual ~IRewardedAdService() = default;
    engine::Event<RewardedVideoPlace, RewardedVideoResult> OnVideoStatusChanged;
    virtual bool IsSupported() const = 0;    // whether this device has the ads SDK: without it no video ever comes
    // `funnelId` gets the id of the video for the analytics; empty when there is none.
    virtual bool IsRewardedAdAvailable(std::string& funnelId) const = 0;
    virtual void ShowRewardedAd(RewardedVideoPlace place, const std::shared_ptr<IAdRewardListener>& listener) = 0;
    virtual void WithdrawRewardedAd(RewardedVideoPlace place) = 0;    // drops a video that isn't displayed yet
    virtual void Clear() = 0;
    virtual void DisableService() = 0;    // a switch for developers
    virtual void EnableService() = 0;
    virtual bool IsServiceEnabled() const = 0;
};

}    // namespace Tessaro
