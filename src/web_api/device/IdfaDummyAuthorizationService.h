#pragma once
#include "engine/async/task.h"
#include "web_api/device/IIdfaAuthorizationService.h"

namespace Tessaro {

// Android doesn't ask whether ad tracking is allowed.
struct IdfaDummyAuthorizationService : IIdfaAuthorizationService {
    engine::Task<bool> CheckAuthorization() override { return engine::Task<bool>::From(true); }
};

}    // namespace Tessaro
