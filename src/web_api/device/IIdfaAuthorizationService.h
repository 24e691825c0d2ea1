#pragma once
#include "engine/async/task.h"

namespace Tessaro {

struct IIdfaAuthorizationService {
    virtual ~IIdfaAuthorizationService() = default;
    virtual engine::Task<bool> CheckAuthorization() = 0;    // whether the player allows ad tracking
};

}    // namespace Tessaro
