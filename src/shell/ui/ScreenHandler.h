#pragma once
#include <algorithm>
#include <tuple>
#include <vector>

#include "engine/base/math.h"
#include "shell/ui/Singleton.h"

namespace Tessaro {

struct IUnsubscriptionListener {
    virtual void OnUnsubscribed() = 0;    // the screen handler is gone
protected:
    ~IUnsubscriptionListener() = default;
};
struct IScreenResolutionListener : virtual IUnsubscriptionListener {
    virtual void OnScreenResolutionChanged(int screenWidth, int screenHeight) = 0;    // pixels
};
struct IScreenSizeListener : virtual IUnsubscriptionListener {
    virtual void OnScreenSizeChanged(engine::Vec2 size) = 0;    // of the safe area, in the world
};
struct ISafeAreaListener : virtual IUnsubscriptionListener {
    virtual void OnSafeAreaChanged(const engine::Rect& safeArea) = 0;    // pixels
};
struct IScreenPtoUListener : virtual IUnsubscriptionListener {
    virtual void OnScreenPixelToUnitRatioChanged(float pixelToUnitRatio) = 0;
};

// Watches the screen's size and the part that nothing covers, fits the camera to it, and tells who wants to know.
// A component that derives from ScreenListener is told while it is enabled.
class ScreenHandler : public UI::Singleton<ScreenHandler> {
public:
    // Tell the listener at once, with zeros before the first frame; one that is registered already hears nothing.
    void RegisterForResolution(const engine::Ref<IScreenResolutionListener>& listener) { Register(listener); }
    void RegisterForScreenSize(const engine::Ref<IScreenSizeListener>& listener) { Register(listener); }
    void RegisterForSafeArea(const engine::Ref<ISafeAreaListener>& listener) { Register(listener); }
    void RegisterForPtoU(const engine::Ref<IScreenPtoUListener>& listener) { Register(listener); }
    void UnregisterForResolution(const engine::Ref<IScreenResolutionListener>& listener) { Unregister(listener); }
    void UnregisterForScreenSize(const engine::Ref<IScreenSizeListener>& listener) { Unregister(listener); }
    void UnregisterForSafeArea(const engine::Ref<ISafeAreaListener>& listener) { Unregister(listener); }
    void UnregisterForPtoU(const engine::Ref<IScreenPtoUListener>& listener) { Unregister(listener); }

    template <class Listener> void Register(const engine::Ref<Listener>& listener) {
        auto& listeners = std::get<List<Listener>>(_listeners);
        std::erase_if(listeners, [](const auto& each) { return !each; });
        if (!listener || IsIn(listeners, listener)) return;
        listeners.push_back(listener);
        Tell(*listener);
    }
    template <class Listener> void Unregister(const engine::Ref<Listener>& listener) {
        std::erase(std::get<List<Listener>>(_listeners), listener);
    }

    engine::Vec2 Origin() const { return _origin; }    // the safe area's centre in the world

    void Describe(engine::Fields& fields) override;
    void Initialize() override;
    void OnUpdate(float) override { CheckScreen(); }
    void OnDestroyed() override;

private:
    template <class Listener> using List = std::vector<engine::Ref<Listener>>;
    template <class Listener> static bool IsIn(const List<Listener>& listeners, const engine::Ref<Listener>& listener) {
        return std::find(listeners.begin(), listeners.end(), listener) != listeners.end();
    }

    void CheckScreen();
    void SetSafeArea();
    void CalculateScreenParameters();
    void Tell(IScreenResolutionListener& listener) const {
        listener.OnScreenResolutionChanged(_screenWidth, _screenHeight);
    }
    void Tell(IScreenSizeListener& listener) const { listener.OnScreenSizeChanged(_safeScreenSize); }
    void Tell(ISafeAreaListener& listener) const { listener.OnSafeAreaChanged(_safeArea); }
    void Tell(IScreenPtoUListener& listener) const { listener.OnScreenPixelToUnitRatioChanged(_pixelToUnitRatio); }
    template <class Listener> void TellAll(const List<Listener>& listeners) const;

    engine::Vec2 referenceResolution;
    float initialScreenSize = 3.75f;    // half the height of the reference view, in the world
    float minAspectRatio = 1.33f, maxAspectRatio = 2;

    int _screenWidth = 0, _screenHeight = 0;
    engine::Vec2 _origin, _safeScreenSize;
    float _pixelToUnitRatio = 0;
    float _referenceWidth = 0;
    engine::Rect _safeArea, _actualSafeArea;    // within the allowed shapes, and as the device tells it
    std::tuple<List<IScreenResolutionListener>, List<IScreenSizeListener>, List<ISafeAreaListener>,
               List<IScreenPtoUListener>>
        _listeners;    // called in this order
};

// Base of components that follow the screen: `class Seat : public ScreenListener<NodeView, ISafeAreaListener>`. The
// listener interfaces are served in their order.
template <class Base, class... Listeners> class ScreenListener : public Base, public Listeners... {
public:
    void OnEnabled() override {
        _unsubscribed = false;
        (ScreenHandler::Instance().Register(engine::Ref<Listeners>(this)), ...);
    }
    void OnDisabled() override {
        if (!_unsubscribed) (ScreenHandler::Instance().Unregister(engine::Ref<Listeners>(this)), ...);
    }
    void OnUnsubscribed() override { _unsubscribed = true; }

private:
    bool _unsubscribed = true;
};

}    // namespace Tessaro
