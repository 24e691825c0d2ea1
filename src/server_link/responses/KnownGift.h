#pragma once
#include <memory>

#include "engine/async/task.h"
#include "shell/logging/Logger.h"
#include "social/models/Gift.h"

namespace Tessaro {

// The requested gift, or null when the catalogue doesn't have it.
inline engine::Task<std::shared_ptr<Gift>> KnownGift(engine::Task<Gift> request) {
    try {
        const Gift gift = co_await request;
        co_return std::make_shared<Gift>(gift);
    } catch (const engine::TaskCancelled&) {
    } catch (const std::exception& error) { Logger::Error("A gift isn't shown: {0}", error.what()); }
    co_return nullptr;
}

}    // namespace Tessaro
