#pragma once
#include <memory>

#include "ads/manager/PeloraManager.h"

// Starts the ads SDK without the game, with the debug menu's settings. It needs a manager in its scene.
class TestDemo : public engine::Component {
public:
    static constexpr std::int32_t CLIENT_ID_IPHONE = 2, CLIENT_ID_IPAD = 25;
    static constexpr std::int32_t CLIENT_ID_ANDROID_PHONE = 3, CLIENT_ID_ANDROID_TABLET = 13;

    static bool IsTablet() { return Vantor::Ads::Engine::BannerRectangle::IsTablet(); }
    static std::int32_t ClientId() { return IsTablet() ? CLIENT_ID_ANDROID_TABLET : CLIENT_ID_ANDROID_PHONE; }

    void OnStart() override;
    void Dispose();    // the manager too

private:
    using Manager = Vantor::Ads::Engine::Integration::PeloraManager;

    void StartSdk();
    void AddListeners();
    static std::shared_ptr<Vantor::Ads::Engine::PeloraContext> CreatePeloraContext();

    engine::Ref<Manager> _peloraInstance;
    engine::Subscriptions _subscriptions;
};
