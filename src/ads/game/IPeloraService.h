#pragma once
#include <string>

#include "shell/locator/IServiceLocator.h"
#include "web_api/models/SessionModel.h"

namespace Tessaro {

struct IPeloraTrackHandler {
    virtual ~IPeloraTrackHandler() = default;
    // `trackClass` reads "MainView:available" or "MainView:not_available"; `attribute` is the video's funnel id.
    virtual void SendRewardedAdClicked(const std::string& trackClass, const std::string& family,
                                       const std::string& attribute) = 0;
};

// The game's link to the ads engine: its start, the interstitial, and the credentials that the start needs.
struct IPeloraService : IContextClearable {
    virtual IPeloraTrackHandler& Track() = 0;
    virtual bool IsInitInProgress() const = 0;
    virtual bool IsInitialized() const = 0;
    virtual void InitPelora(const std::string& token, const std::string& keshId) = 0;
    virtual bool ShowInterstitial() = 0;    // false when none is cached

    virtual void SetKeshPref(LoginType loginType, const std::string& keshId) = 0;    // in decimal digits
    virtual void SetKeshTokenPref(LoginType loginType, const std::string& token) = 0;
    // Empty when none is stored.
    virtual std::string GetKeshPref(LoginType loginType) const = 0;
    virtual std::string GetKeshTokenPref(LoginType loginType) const = 0;
};

}    // namespace Tessaro
