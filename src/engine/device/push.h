#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/async/task.h"
#include "engine/base/enum_names.h"
#include "engine/base/event.h"
#include "engine/base/value.h"

namespace engine {

enum class PushPermission { NotDetermined, Denied, Authorized, Provisional, Ephemeral };

inline const EnumNames& NamesOf(PushPermission) {
    static const EnumNames names = MakeEnumNames<PushPermission>({{PushPermission::NotDetermined, "NotDetermined"},
                                                                  {PushPermission::Denied, "Denied"},
                                                                  {PushPermission::Authorized, "Authorized"},
                                                                  {PushPermission::Provisional, "Provisional"},
                                                                  {PushPermission::Ephemeral, "Ephemeral"}});
    return names;
}

struct PushSubscription {
    std::string userId, token;
    bool isSubscribed = false, isDisabled = false;
};

struct PushNotification {
    std::string id;
    ValueMap data;    // what the sender added
};

// Notifications that a server sends to the device. Main thread only.
// This base class is for a machine without such a service: everything is allowed, and nothing ever comes.
class Push {
public:
    virtual ~Push() = default;
    virtual void Initialize(const std::string& /*applicationId*/) {}
    virtual void SetOpensAddressesInside(bool) {}
    virtual PushPermission Permission() const { return PushPermission::Authorized; }
    virtual Task<PushPermission> AskPermission();    // answered exactly once, in a later frame: the start waits for it
    virtual std::optional<PushSubscription> Subscription() const { return {}; }
    virtual void SendTags(const std::vector<std::pair<std::string, std::string>>&) {}
    virtual void DeleteTag(const std::string& /*key*/) {}
    virtual void ClearTray() {}

    std::function<bool(const PushNotification&)> ShouldShow;      // asked before one is shown while the program runs
    Event<const PushNotification&, const std::string&> Opened;    // and how, as the service says: "Opened"
    Event<PushPermission, PushPermission> PermissionChanged;      // now, before
};

inline std::shared_ptr<Push> push = std::make_shared<Push>();

}    // namespace engine
