#pragma once
#include <cstdint>
#include <functional>
#include <memory>

#include "engine/async/task.h"
#include "shell/contexts/IContext.h"
#include "social/models/UserProfile.h"

namespace Tessaro {

struct IProfileService {
    virtual ~IProfileService() = default;

    // How a screen shows somebody's profile: it opens in the context once the server has answered, unless one is open
    // or `beforeOpening` refuses. False says that no answer came.
    engine::Task<bool> OpenProfile(std::int64_t uid, ContextLink context, std::function<bool()> beforeOpening = {});

    // Never ends when the server doesn't answer.
    virtual engine::Task<std::shared_ptr<const UserProfile>> GetProfile(std::int64_t uid) = 0;
    virtual void ReceiveProfile(const std::shared_ptr<const UserProfile>& profile) = 0;
    virtual std::int64_t LastRequestedUid() const = 0;
};

}    // namespace Tessaro
