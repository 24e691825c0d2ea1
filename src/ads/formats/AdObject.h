#pragma once
#include <memory>
#include <string>
#include <vector>

#include "ads/bridge/NativeInterface.h"
#include "ads/bridge/WeakReferenceMap.h"
#include "ads/records/AdEventArgs.h"
#include "engine/base/event.h"

namespace Vantor::Ads::Engine {

class AdObject;
template <class... Arguments> using AdEvent = engine::Event<AdObject&, const Arguments&...>;    // the sender first

// Owns one native object of the SDK, from its creation until Dispose. Made by its class's Create, which lets messages
// find it. A listener may dispose and drop it inside one of its events.
class AdObject {
public:
    // What all objects of one class share.
    struct Kind {
        const char* className;
        void (*destroy)(const NativeHandle&);
        WeakReferenceMap<AdObject> existing = {};
    };

    AdObject(const AdObject&) = delete;
    virtual ~AdObject();    // only warns of a missing Dispose: the native object lives on

    const NativeHandle& Handle() const { return _handle; }
    const std::string& SlotName() const { return _slotName; }
    void Dispose();

protected:
    using Fields = std::vector<std::string>;    // of a message; the first is the hash

    AdObject(Kind& kind, NativeHandle handle, std::string slotName)
        : _slotName(std::move(slotName)), _kind(kind), _handle(std::move(handle)) {}

    template <class Ad> static std::shared_ptr<Ad> Register(Ad* made) {
        const std::shared_ptr<Ad> ad(made);
        ad->_kind.existing.Add(ad->_handle, ad);
        return ad;
    }
    // The object that a message names. The warning, when there is none, calls it by `nameInWarning`.
    template <class Ad>
    static std::shared_ptr<Ad> Find(const Kind& kind, const Fields& fields, const char* nameInWarning) {
        return std::static_pointer_cast<Ad>(FindObject(kind, fields, nameInWarning));
    }

    std::string _slotName;

private:
    static std::shared_ptr<AdObject> FindObject(const Kind& kind, const Fields& fields, const char* nameInWarning);

    Kind& _kind;
    const NativeHandle _handle;
    bool _disposed = false;
};

// Base of interstitials, rewarded ads and dynamic placements.
class AdBase : public AdObject {
public:
    AdEvent<> AdFailedToLoad;

protected:
    using AdObject::AdObject;
};

// Base of banners and prestitials, whose events name no surface.
class AdEventBase : public AdObject {
public:
    AdEvent<> AdDisplayed, AdClicked, AdFailedToDisplay;
    AdEvent<AdEventArgs> AdFailedMemoryThreshold;

protected:
    using AdObject::AdObject;
    void OnAdFailedMemoryThreshold(const Fields& fields) {
        if (fields.size() > 1) AdFailedMemoryThreshold.Raise(*this, AdEventArgs(fields[1]));
    }
};

}    // namespace Vantor::Ads::Engine
