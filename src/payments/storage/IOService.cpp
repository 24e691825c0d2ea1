/*
 * Saves, loads and deletes texts by id, either as files below the data directory or as entries in
 * the preferences, behind one interface. GenerateStorageId turns the id and extension into the
 * path or key, and the other operations go through it, so changing its format cuts off what was
 * stored before. The two whole-file functions do the reading and writing and throw on failure; the
 * file service turns those exceptions into false or a failed Loaded.
 */
#include "payments/storage/IOService.h"

#include <filesystem>

#include "core_runtime/storage/StorageProfiler.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/storage/files.h"

namespace Vantor::Payments::IAP::Impl {

namespace StorageProfiler = Core::Util::Storage::Profiling::StorageProfiler;

// Counts UTF-16 code units at two bytes each, not the bytes on disk: "abc" counts as 6.
static std::size_t ProfiledSize(const std::string& text) { return sizeof(char16_t) * engine::Utf16Length(text); }

std::string ReadWholeFile(const std::string& path) {
    std::string text = engine::files::ReadText(path);
    StorageProfiler::RegisterStorageInputTransfer(path, ProfiledSize(text));
    return text;
}

void ReplaceWholeFile(const std::string& path, const std::string& text) {
    // The path is empty when the file service has no data directory; throwing a FileError makes
    // its SaveString return false.
    if (path.empty()) throw engine::FileError(engine::FileError::Kind::NotFound, "there is no place for the file");
    // A bare file name has no parent folder to create.
    if (const auto folder = std::filesystem::path(path).parent_path(); !folder.empty())
        engine::files::CreateDirectory(folder);
    engine::files::Replace(path, text);
    // Comes last, so that a write that threw is not counted.
    StorageProfiler::RegisterStorageOutputTransfer(path, ProfiledSize(text));
}

FileIOService::FileIOService(const std::string& filePath) : _filePath(engine::files::DataDirectory()) {
    // Joining onto an empty base would give a relative path, so the base stays empty then. An
    // empty filePath means the data directory itself.
    if (!_filePath.empty() && !filePath.empty()) _filePath = std::filesystem::path(_filePath) / filePath;
}

bool FileIOService::SaveString(const std::string& id, const std::string& obj, const std::string& extensionName) {
    // An empty text is refused because LoadString could not tell it from a failure.
    if (id.empty() || obj.empty()) return false;
    try {
        ReplaceWholeFile(GenerateStorageId(id, extensionName), obj);
        return true;
    } catch (const engine::FileError&) { return false; }
}

bool FileIOService::Exists(const std::string& id, const std::string& extensionName) const {
    return engine::files::FileExists(GenerateStorageId(id, extensionName));
}

void FileIOService::Delete(const std::string& id, const std::string& extensionName) {
    try {
        engine::files::DeleteFile(GenerateStorageId(id, extensionName));
    } catch (const engine::FileError&) {}    // the old file is read again at the next start, which does no harm
}

IOServiceBase::Loaded FileIOService::LoadString(const std::string& id, const std::string& extensionName) const {
    const std::string path = GenerateStorageId(id, extensionName);
    // Stays null when the file was read but is empty; both cases give the same message, and only a
    // failed read carries an exception.
    std::exception_ptr reason;
    try {
        if (std::string text = ReadWholeFile(path); !text.empty()) return Loaded::Success(std::move(text));
    } catch (const engine::FileError&) { reason = std::current_exception(); }
    return Loaded::Error(engine::Format("Failed to load contents of file {0}", path), {}, /*innerError=*/nullptr,
                         reason);
}

std::string FileIOService::GenerateStorageId(const std::string& id, const std::string& extensionName) const {
    if (_filePath.empty()) return "";
    // The id "a" with the extension "json" becomes "a.json"; without an extension no dot is added.
    return std::filesystem::path(_filePath) / (extensionName.empty() ? id : id + "." + extensionName);
}

// Catches every std::exception, where the file version catches only FileError. False can also mean
// that the value was set but the flush failed.
bool PreferencesIOService::SaveString(const std::string& id, const std::string& obj, const std::string& extensionName) {
    if (id.empty() || obj.empty()) return false;
    try {
        _prefs->SetString(GenerateStorageId(id, extensionName), obj);
        _prefs->SaveAndFlush();
        return true;
    } catch (const std::exception&) { return false; }
}

bool PreferencesIOService::Exists(const std::string& id, const std::string& extensionName) const {
    return _prefs->HasKey(GenerateStorageId(id, extensionName));
}

void PreferencesIOService::Delete(const std::string& id, const std::string& extensionName) {
    // For a missing key nothing is changed, so the preferences need not be saved.
    if (!Exists(id, extensionName)) return;
    _prefs->DeleteKey(GenerateStorageId(id, extensionName));
    _prefs->Save();
}

IOServiceBase::Loaded PreferencesIOService::LoadString(const std::string& id, const std::string& extensionName) const {
    std::string text = _prefs->GetString(GenerateStorageId(id, extensionName));
    // The message names the bare id, not the prefixed key that was looked up.
    return text.empty() ? Loaded::Error(engine::Format("Failed to load value of key {0}", id))
                        : Loaded::Success(std::move(text));
}

// The prefix "iap", id "cache" and extension "json" give "iap-cache-json". Without a prefix the
// extension is dropped, so one id with two extensions means the same entry.
std::string PreferencesIOService::GenerateStorageId(const std::string& id, const std::string& extensionName) const {
    return _prefsPrefix.empty() ? id : engine::Format("{0}-{1}-{2}", _prefsPrefix, id, extensionName);
}

}    // namespace Vantor::Payments::IAP::Impl
