#include "engine/assets/home_folder.h"

#include <filesystem>
#include <stdexcept>

#include "engine/async/pool.h"
#include "engine/storage/kept_folder.h"

namespace engine {

static bool isInstalled = false;

// The program lies in PREFIX/bin when installed, else in build/KIND of a checkout.
void EnterHomeFolder() {
    const std::filesystem::path above = std::filesystem::canonical("/proc/self/exe").parent_path().parent_path();
    const std::filesystem::path installed = above / "share/okey";
    for (const std::filesystem::path& home : {installed, above.parent_path()})
        if (std::filesystem::is_directory(home / "assets/views")) {
            isInstalled = home == installed;
            return std::filesystem::current_path(home);
        }
    throw std::runtime_error("the assets are missing from " + installed.string());
}

void KeepInstalledFiles() {
    if (isInstalled) RunOnPool([] { KeptFolder::Use(std::make_shared<KeptFolder>("assets")); });
}

}    // namespace engine
