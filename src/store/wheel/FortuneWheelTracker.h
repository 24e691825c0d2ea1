#pragma once
#include <memory>
#include <string>

#include "analytics/game/AnalyticsEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "store/models/Wheel.h"

namespace Tessaro {

struct IFortuneWheelService;
class IPrefs;
struct ITrackService;
class ProductsData;
class UserModel;

// The wheels' analytics. The events of one purchase share a funnel id, which is stored until its prize is claimed. Each
// spin must be one that the service lists as claimable, and come with its wheel.
class FortuneWheelTracker {
public:
    explicit FortuneWheelTracker(IServiceLocator& locator);

    void BeginFunnel();    // goes on with the stored one when a spin waits
    void StoreFunnel() const;
    void ForgetStoredFunnel() const;

    void ButtonPressed(WheelType type) const;
    void ListShown(const Wheel& wheel) const;
    void Swiped(const Wheel& from, const Wheel& to) const;
    void NotEnoughDiamonds(const Wheel& wheel) const;
    void Purchased(const Wheel& wheel) const;
    void ClaimPageShown(const Wheel& wheel, const std::string& source) const;
    void Spun(const Wheel& wheel, const ClaimableWheel& spin) const;
    void Claimed(const Wheel& wheel, const ClaimableWheel& spin) const;

private:
    std::string FunnelKey() const;
    AnalyticsEvent::OptionalText ListPhylum(const Wheel& wheel) const;
    AnalyticsEvent::OptionalText ClaimPhylum(const Wheel& wheel) const;
    void SendInFunnel(AnalyticsEvent event) const;
    void Send(AnalyticsEvent event) const;

    const std::shared_ptr<IFortuneWheelService> _service;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<IPrefs> _prefs;
    std::string _funnelId;
};

}    // namespace Tessaro
