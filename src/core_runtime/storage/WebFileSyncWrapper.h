#pragma once
#include <string>

#include "engine/async/task.h"

namespace Vantor::Core::Util::WebFileSyncWrapper {

// Where a browser runs the program, its files must be handed over to be kept. Here it says "Invalid Platform".
engine::Task<std::string> SyncFilesWithDb();

}    // namespace Vantor::Core::Util::WebFileSyncWrapper
