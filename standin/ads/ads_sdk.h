#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/motion/tween.h"
#include "standin/ads/native_objects.h"
#include "standin/ads/practice_ad.h"

namespace standin {

// What the ads SDK does, and does wrong. It may be changed at any time; the counts go down as they are used.
struct AdsScript {
    enum class Mode {
        Practice,         // a person watches the practice ad
        InstantReward,    // nothing is drawn: an ad has been watched to its end as soon as it is shown
        NoAds,            // never reports that it is ready
    };
    Mode mode = Mode::Practice;
    bool hasPrestitial = false;
    int readyMessages = 1;
    int failedLoads = 0, failedDisplays = 0;
    int loadsWithoutMemory = 0, displaysWithoutMemory = 0;
    int ignoredShows = 0;    // calls to show an ad that get no answer
    double lateShow = 0;     // seconds by which only the next ad is shown late
    bool givesCredit = true;
    std::optional<std::string> validationError = {};    // the code with which credits are refused
    bool repeatsAfterDestroy = false;                   // a destroyed ad sends its last message again
    std::string brandedHudIcon = {};                    // its JSON; empty for none
};

// The phone's ads SDK on the native bridge, for as long as this object lives. Its messages arrive in the next frame.
class AdsSdk {
public:
    explicit AdsSdk(AdsScript script = {});
    ~AdsSdk();

    AdsScript script;
    engine::Event<const std::string&>& Called() { return _native.Called; }
    engine::Event<const std::string&> Earned;    // the surface whose ad earned a reward

    static void Send(const std::string& message, const std::string& payload);
    std::string HashOf(const std::string& slot) const;    // the live ad's id in messages; empty without one
    void ExpireAds();                                     // loaded ads become unavailable, without a message
    int LiveAds() const { return static_cast<int>(_ads.size()); }

private:
    using Link = engine::NativeLink;
    using OptionalText = std::optional<std::string>;
    using Activity = std::optional<Link>;
    using Methods = NativeObjects::Methods;
    using Fields = std::vector<std::string>;

    enum class Format { Rewarded, Interstitial, Prestitial, Banner, Placement, ContentLoader };
    struct Ad {
        Format format;
        std::string hash, slot, surface = {}, impressionId = {};
        bool isAvailable = false;
        std::string lastMessage = {}, lastPayload = {};
        std::unique_ptr<PracticeScreen> strip = {};    // of a banner or a placement's icon
    };

    // The SDK's native methods, by topic.
    void AddContextClasses();
    Methods RunnerMethods();
    Methods FullScreenMethods();
    Methods StripMethods();
    Methods CustomContentMethods();

    Link Create(Format format, const std::string& slot, const std::string& surface = {});
    Ad& AdOf(const Link& object);    // throws for one that was destroyed
    void Destroy(const Link& object);
    // "Loaded" is sent as "OnRewardedAdLoaded"; the payload begins with the ad's hash.
    void Report(Ad& ad, const std::string& what, const Fields& fields = {});
    void ReportShow(Ad& ad, const std::string& what);
    void ReportNoMemory(Ad& ad, const std::string& stage);
    void ReportImpression(const Ad& ad);

    std::string NewImpressionId() { return "impression-" + std::to_string(++_impressions); }
    void Start();
    void Load(Ad& ad);
    void Show(Ad& ad);
    void Display(Ad& ad);
    void Dismiss(Ad& ad, bool wasWatchedToTheEnd);
    void ClosePracticeAd();
    void Validate(const std::string& impressionId) const;
    void ShowStrip(Ad& ad, engine::Rect pixels);
    void OnStripPressed(Ad& ad);
    void LoadContent(Ad& loader, const std::string& slot);
    void HandleClick(const std::string& lineItemId, const std::string& url);

    bool _isStarted = false, _isPaused = false;
    int _impressions = 0;
    OptionalText _playerId, _lastBannerImpression, _lastFullScreenImpression;
    std::map<Link, Ad> _ads;
    const Ad* _adOnScreen = nullptr;
    std::unique_ptr<PracticeAd> _practiceAd;
    engine::DelayedCall _lateShow;
    NativeObjects _native;
};

}    // namespace standin
