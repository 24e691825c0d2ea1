/*
 * Keeps the push service's state in public fields, to be set beforehand and read afterwards. A
 * question for permission is completed later on the main thread, while the other calls take effect
 * at once.
 */
#pragma once
#include <map>
#include <string>

#include "engine/async/main_thread.h"
#include "engine/device/push.h"

namespace standin {

// Stands in for the push service, and for the person who is asked for permission: he gives `answer`.
class Push : public engine::Push {
public:
    engine::PushPermission permission = engine::PushPermission::NotDetermined;
    engine::PushPermission answer = engine::PushPermission::Authorized;
    std::optional<engine::PushSubscription> subscription =
        engine::PushSubscription{"push-user-1", "token-1", /*isSubscribed=*/true, /*isDisabled=*/false};

    std::string applicationId;
    int questions = 0, clearings = 0;
    std::map<std::string, std::string> tags;

    void Initialize(const std::string& id) override { applicationId = id; }
    engine::PushPermission Permission() const override { return permission; }
    engine::Task<engine::PushPermission> AskPermission() override {
        ++questions;
        engine::TaskSource<engine::PushPermission> source;
        // If this object is gone when the work runs, nothing here may be touched, and the task
        // gets no result.
        engine::mainThread.Post([this, source, life = std::weak_ptr(_life)] {
            if (life.expired()) return;
            const auto before = std::exchange(permission, answer);
            // Listeners hear of a change before the asker gets the result. Asking again with the
            // same answer raises nothing.
            if (before != permission) PermissionChanged.Raise(permission, before);
            source.SetResult(answer);
        });
        return source.Task();
    }
    std::optional<engine::PushSubscription> Subscription() const override { return subscription; }
    void SendTags(const std::vector<std::pair<std::string, std::string>>& sent) override {
        for (const auto& [key, value] : sent) tags[key] = value;
    }
    void DeleteTag(const std::string& key) override { tags.erase(key); }
    void ClearTray() override { ++clearings; }

    // Whether it is shown.
    bool Deliver(const engine::PushNotification& notification) const { return !ShouldShow || ShouldShow(notification); }

private:
    // Nothing else owns it, so a weak pointer to it expires together with this object.
    const std::shared_ptr<int> _life = std::make_shared<int>();
};

}    // namespace standin
