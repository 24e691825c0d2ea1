#include "engine/assets/home_folder.h"

#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "engine/async/pool.h"
#include "engine/storage/kept_folder.h"

namespace engine {

static bool isInstalled = false;

// The program lies in PREFIX/bin when installed. Where it was built, a file beside it names the checkout, or one above
// it, as some of CMake's generators have a folder for each build type.
void EnterHomeFolder() {
    // Not canonical(): a package may have just put a newer program in the place of this one.
    const std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const std::filesystem::path installed = folder.parent_path() / "share/okey";
    std::filesystem::path checkout = installed;    // for a program without that file
    for (const std::filesystem::path& built : {folder.parent_path(), folder})
        std::ifstream(built / "checkout") >> checkout;
    for (const std::filesystem::path& home : {installed, checkout})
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
