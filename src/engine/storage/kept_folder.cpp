/*
 * Maps the regular files below a folder when it is constructed and later answers lookups from a
 * map sorted by path. HasFolder and List search that order for a prefix, since folders have no
 * entries of their own. Use and Holding share one atomic pointer; whoever gets a folder from
 * Holding keeps its mappings alive, even after Use has put another in its place.
 */
#include "engine/storage/kept_folder.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <filesystem>
#include <system_error>

namespace engine {

static std::atomic<std::shared_ptr<const KeptFolder>> used;

// mmap refuses to map nothing, as of an empty file. The byte behind the end is never read.
static constexpr std::size_t Spare = 1;

KeptFolder::Mapping::Mapping(const std::string& path) {
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat status{};
    void* bytes = MAP_FAILED;
    if (file >= 0 && ::fstat(file, &status) == 0)
        bytes = ::mmap(nullptr, static_cast<std::size_t>(status.st_size) + Spare, PROT_READ, MAP_PRIVATE, file, 0);
    // close may change errno, so the reason is saved first.
    const int reason = errno;
    if (file >= 0) ::close(file);
    if (bytes == MAP_FAILED) throw std::system_error(reason, std::generic_category(), path);
    content = {static_cast<const char*>(bytes), static_cast<std::size_t>(status.st_size)};
}

// Spare counts here too, so that the length is the one that was mapped.
KeptFolder::Mapping::~Mapping() { ::munmap(const_cast<char*>(content.data()), content.size() + Spare); }

KeptFolder::KeptFolder(const std::string& folder) : _folder(folder) {
    constexpr int mostLooks = 1000;
    for (int looks = 1;; ++looks) try {
            MapFiles();
            return;
        } catch (const std::system_error& error) {
            // While a package is installed, files vanish under the eye. The next look finds what took their place.
            if (error.code() != std::errc::no_such_file_or_directory || looks == mostLooks) throw;
            // try_emplace leaves a path alone that is there already, so without this the next look
            // would keep mappings from the failed one.
            _files.clear();
        }
}

void KeptFolder::MapFiles() {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(_folder))
        if (const std::string path = entry.path(); entry.is_regular_file()) _files.try_emplace(path, path);
}

const std::string_view* KeptFolder::Find(const std::string& path) const {
    const auto file = _files.find(path);
    return file == _files.end() ? nullptr : &file->second.content;
}

bool KeptFolder::HasFolder(const std::string& path) const {
    const auto file = _files.lower_bound(path + "/");
    return file != _files.end() && file->first.starts_with(path + "/");
}

std::vector<std::string> KeptFolder::List(const std::string& folder, bool directories) const {
    std::vector<std::string> found;
    const std::string start = folder + "/";
    for (auto file = _files.lower_bound(start); file != _files.end() && file->first.starts_with(start);) {
        const auto end = file->first.find('/', start.size());
        const std::string child = file->first.substr(0, end);
        const bool isDirectory = end != child.npos;
        if (isDirectory == directories) found.push_back(child);
        // '0' follows '/', so with the child "a/b" the search for "a/b0" passes over all that
        // begins with "a/b/" in one step.
        constexpr char behindSlash = '/' + 1;
        file = isDirectory ? _files.lower_bound(child + behindSlash) : std::next(file);
    }
    std::ranges::sort(found);    // "a-b/x" comes before "a/x"
    return found;
}

void KeptFolder::Use(std::shared_ptr<const KeptFolder> folder) { used = std::move(folder); }

std::shared_ptr<const KeptFolder> KeptFolder::Holding(const std::string& path) {
    // Loaded once, so that the test and the result concern the same folder while another thread
    // calls Use.
    auto kept = used.load();
    return kept && (path == kept->_folder || path.starts_with(kept->_folder + "/")) ? kept : nullptr;
}

}    // namespace engine
