#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/base/event.h"

namespace Vantor::Ads::Engine::Integration {

// Owns the ads of one format by slot name, and the subscriptions that pass their events on.
template <class Ad> class AdRegistry {
public:
    struct Slot {
        std::shared_ptr<Ad> ad;
        engine::Subscriptions relays = {};

        template <class... Arguments>
        void Relay(engine::Event<Arguments...>& from, const engine::Event<Arguments...>& to) {
            relays.Add(from, [&to](Arguments... arguments) { to.Raise(arguments...); });
        }
    };

    Slot& Add(const std::string& adSlot, std::shared_ptr<Ad> ad) { return _slots[adSlot] = {std::move(ad)}; }
    std::shared_ptr<Ad> Get(const std::string& adSlot) const {
        const auto found = _slots.find(adSlot);
        return found == _slots.end() ? nullptr : found->second.ad;
    }
    bool Contains(const std::string& adSlot) const { return _slots.contains(adSlot); }
    void Destroy(const std::string& adSlot) {
        const std::shared_ptr<Ad> ad = Get(adSlot);
        _slots.erase(adSlot);
        if (ad) ad->Dispose();
    }
    void Forget() { _slots.clear(); }    // doesn't destroy the native ads

private:
    std::map<std::string, Slot> _slots;
};

}    // namespace Vantor::Ads::Engine::Integration
