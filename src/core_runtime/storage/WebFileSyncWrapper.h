#pragma once
#include <string>

#include "engine/async/task.h"

namespace Vantor::Core::Util::WebFileSyncWrapper {

// In a browser, files must be handed over to be kept. Here this returns "Invalid Platform".
engine::Task<std::string> SyncFilesWithDb();

}    // namespace Vantor::Core::Util::WebFileSyncWrapper
