#include "shell/prefs/BinaryPrefs.h"

#include <cstdio>
#include <vector>

#include "engine/storage/files.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/SavedTypes.h"

namespace Tessaro {
namespace {

constexpr std::int64_t LargestFile = 16 << 20;

void LogError(const std::string& start) {
    Logger::Error(start + engine::ToText(engine::Describe(std::current_exception())));
}

}    // namespace

BinaryPrefs::BinaryPrefs(const std::string& directoryPath, std::shared_ptr<IFileSystemSyncer> fileSystemSyncer)
    : _fileSystemSyncer(std::move(fileSystemSyncer)) {
    _fileSystemSyncer->Sync();
    if (directoryPath.empty()) return;
    engine::files::CreateDirectory(directoryPath);
    _filePath = directoryPath + "/" + FileName;
    if (engine::files::DirectoryExists(_filePath)) {
        Logger::Error("[BinaryPrefs]:: {0} is a folder, and is put aside", _filePath);
        PutAside();
    }
    if (engine::files::FileExists(_filePath)) Load();
}

void BinaryPrefs::Load() {
    try {
        if (engine::files::GetInfo(_filePath).length > LargestFile) throw engine::FormatError("it is too large");
        auto graph = engine::ReadObjectGraph(engine::files::ReadText(_filePath), SavedTypes());
        if (!graph) return;
        _data = *std::move(graph);
    } catch (const engine::FileError&) { throw; } catch (const std::exception&) {
        LogError("[BinaryPrefs]:: ");
        return PutAside();
    }
    std::vector<std::string> unknown;
    for (const auto& [key, value] : _data.entries)
        if (const engine::GraphObject* object = engine::FindGraphObject(value); object && !object->isKnown)
            unknown.push_back(key);
    for (const std::string& key : unknown) {
        _data.entries.Remove(key);
        Logger::Info("[BinaryPrefs]::TypeLoadExceptionHolderCleaner:: " + key + " is clean.");
    }
    std::string keys = "[BinaryPrefs] Printing:";    // no values: there are secrets among them
    for (const auto& [key, _] : _data.entries) keys += "\n" + key;
    Logger::Info(keys);
}

void BinaryPrefs::PutAside() const { std::rename(_filePath.c_str(), (_filePath + ".unreadable").c_str()); }

void BinaryPrefs::Store(std::string_view key, engine::Value value) {
    try {    // left in the map, a value that the file can't hold would fail every later save
        engine::WriteObjectGraph({.entries = {{std::string(key), value}}}, SavedTypes());
    } catch (const engine::CastError&) {
        return LogError("[BinaryPrefs]::Store: " + std::string(key) + " is refused: ");
    }
    _data.entries.Set(std::string(key), std::move(value));
    ++_data.changes;
    Save();
}

void BinaryPrefs::DeleteKey(std::string_view key) {
    if (_data.entries.Remove(key)) ++_data.changes;
}

void BinaryPrefs::DeleteAll() {
    if (!_data.entries.Empty()) ++_data.changes;
    _data.entries.Clear();
    Save();
}

void BinaryPrefs::Save() {
    if (_filePath.empty()) return;
    try {
        engine::files::Replace(_filePath, engine::WriteObjectGraph(_data, SavedTypes()));
        _hasSaveFailed = false;
    } catch (const std::exception&) {
        if (!std::exchange(_hasSaveFailed, true)) LogError("[BinaryPrefs]::Save: ");
    }
    _fileSystemSyncer->Sync();
}

}    // namespace Tessaro
