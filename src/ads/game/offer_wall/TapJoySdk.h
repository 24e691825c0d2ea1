#pragma once
#include <memory>
#include <string>

#include "engine/base/event.h"

namespace engine {
class NativeObject;
}

namespace Tessaro {

// The phone's offer wall over the native bridge. Its notifications come in later frames, on the main thread, for as
// long as this object lives. Make one only when the SDK is present.
class TapJoySdk {
public:
    class Placement {
    public:
        explicit Placement(std::shared_ptr<engine::NativeObject> object) : _object(std::move(object)) {}
        std::string Name() const;
        bool IsContentReady() const;
        void RequestContent() const;    // a request that fails is never answered
        void ShowContent() const;

    private:
        std::shared_ptr<engine::NativeObject> _object;
    };

    struct Notifications {
        engine::Event<> ConnectSuccess, ConnectFailure, SetUserIdSuccess;
        engine::Event<const std::string&> SetUserIdFailure;
        engine::Event<const Placement&> ContentReady, ContentShown, ContentDismissed;
    };

    static bool IsPresent();
    TapJoySdk();

    Notifications& On() const { return *_notifications; }
    void Connect(const std::string& sdkKey) const;
    bool IsConnected() const;
    void SetUserId(const std::string& userId) const;
    Placement CreatePlacement(const std::string& name) const;

private:
    const std::shared_ptr<engine::NativeObject> _class;
    const std::shared_ptr<Notifications> _notifications = std::make_shared<Notifications>();
};

}    // namespace Tessaro
