#include "core_runtime/storage/WebFileSyncWrapper.h"

#include "engine/base/console.h"

namespace Vantor::Core::Util::WebFileSyncWrapper {

engine::Task<std::string> SyncFilesWithDb() {
    engine::console.Error("SyncFilesWithDb is meant only for the web build, not for the editor.");
    return engine::Task<std::string>::From("Invalid Platform");
}

}    // namespace Vantor::Core::Util::WebFileSyncWrapper
