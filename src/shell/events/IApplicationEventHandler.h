#pragma once
#include <functional>
#include <string>

#include "engine/base/event.h"

namespace Tessaro {

// What happens to the application as a whole.
struct IApplicationEventHandler {
    virtual ~IApplicationEventHandler() = default;

    virtual float RealTimeSinceStartup() const = 0;
    [[nodiscard]] virtual engine::Subscription OnDeepLinkActivated(
        std::function<void(const std::string& url)> handler) = 0;
    virtual void Quit() = 0;

    engine::Event<bool> ApplicationFocus;    // gained or lost
    engine::Event<bool> ApplicationPause;    // paused or resumed
    engine::Event<float> ApplicationBack;    // after it was resumed, with the seconds it was paused
    engine::Event<float> UpdateLoop;         // once a frame, with its seconds
    engine::Event<> ApplicationQuit;
    engine::Event<> AndroidBack;
};

struct IJSMessageReceiver {
    virtual ~IJSMessageReceiver() = default;
    engine::Event<const std::string&> MessageReceive;
};

}    // namespace Tessaro
