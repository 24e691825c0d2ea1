/*
 * Walks folder trees and transfers whole files as bytes. Each byte transfer is reported to the
 * storage profiler once it has succeeded, with the plain byte count as its size.
 */
#include "core_runtime/storage/FileUtil.h"

#include "core_runtime/storage/StorageProfiler.h"
#include "engine/base/regex.h"
#include "engine/base/text.h"
#include "engine/storage/files.h"

namespace Vantor::Core::Util::FileUtil {

using Action = std::function<void(const std::string&)>;

// Handles a folder's own files before its subfolders. The pattern is tried on the path as the
// system gives it, and only then are backslashes replaced: the action gets "a/b.txt" for
// "a\b.txt", but the pattern sees the backslash.
static void Recurse(const std::string& folder, const std::optional<engine::Regex>& pattern, const Action& action) {
    for (const std::string& file : engine::files::ListFiles(folder))
        if (!pattern || pattern->Matches(file)) action(engine::Replace(file, "\\", "/"));
    for (const std::string& subfolder : engine::files::ListDirectories(folder)) Recurse(subfolder, pattern, action);
}

// An invalid pattern, a folder that can't be listed and an exception from the action all end the
// walk and become the same error, with the exception attached. Files handled before that stay
// handled.
Result<std::string> RecurseFiles(const std::string& folderPath, std::optional<std::string_view> pattern,
                                 const Action& action) try {
    Recurse(folderPath, pattern ? std::optional<engine::Regex>(*pattern) : std::nullopt, action);
    return Result<std::string>::Success();
} catch (...) { return Result<std::string>::Error("Could not recurse files.", {}, {}, std::current_exception()); }

engine::Bytes ReadAllBytes(const std::string& path) {
    engine::Bytes bytes = engine::files::ReadBytes(path);
    Storage::Profiling::StorageProfiler::RegisterStorageInputTransfer(path, bytes.size());
    return bytes;
}
void WriteAllBytes(const std::string& path, const engine::Bytes& bytes) {
    engine::files::WriteBytes(path, bytes);
    Storage::Profiling::StorageProfiler::RegisterStorageOutputTransfer(path, bytes.size());
}

}    // namespace Vantor::Core::Util::FileUtil
