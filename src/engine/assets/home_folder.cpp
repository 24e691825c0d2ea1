#include "engine/assets/home_folder.h"

#include <filesystem>
#include <stdexcept>

namespace engine {

// The program lies in PREFIX/bin when installed, else in build/KIND of a checkout.
void EnterHomeFolder() {
    const std::filesystem::path above = std::filesystem::canonical("/proc/self/exe").parent_path().parent_path();
    for (const std::filesystem::path& home : {above / "share/okey", above.parent_path()})
        if (std::filesystem::is_directory(home / "assets/views")) return std::filesystem::current_path(home);
    throw std::runtime_error("the assets are missing from " + (above / "share/okey").string());
}

}    // namespace engine
