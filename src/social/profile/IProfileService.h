#pragma once
#include <cstdint>
#include <memory>

#include "engine/async/task.h"
#include "social/models/UserProfile.h"

namespace Tessaro {

struct IProfileService {
    virtual ~IProfileService() = default;
    // Never ends when the server doesn't answer.
    virtual engine::Task<std::shared_ptr<const UserProfile>> GetProfile(std::int64_t uid) = 0;
    virtual void ReceiveProfile(const std::shared_ptr<const UserProfile>& profile) = 0;
    virtual std::int64_t LastRequestedUid() const = 0;
};

}    // namespace Tessaro
