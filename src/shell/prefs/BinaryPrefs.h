#pragma once
#include <memory>
#include <string>

#include "shell/prefs/IFileSystemSyncer.h"
#include "shell/prefs/IPrefs.h"

namespace Tessaro {

// Keeps everything in memory and writes all of it after a change.
class BinaryPrefs : public IPrefs {
public:
    static constexpr const char* FileName = "playerData.dot";

    // Without a directory nothing outlives the program. Throws engine::FileError if the file can't be read: it may be
    // whole, and the next save would destroy it.
    BinaryPrefs(const std::string& directoryPath, std::shared_ptr<IFileSystemSyncer> fileSystemSyncer);

    bool GetBool(std::string_view key, bool otherwise = false) const { return GetData(key, otherwise); }
    void SetBool(std::string_view key, bool value) { Store(key, value); }

    bool HasKey(std::string_view key) const override { return Find(key); }
    void DeleteKey(std::string_view key) override;
    void DeleteAll() override;
    void Save() override;    // what can't be written stays in memory, with one Error line until it works again

protected:
    const engine::Value* Find(std::string_view key) const override { return _data.entries.Find(key); }
    void Store(std::string_view key, engine::Value value) override;

private:
    void Load();
    void PutAside() const;    // renames an unreadable file, or the next save would destroy it

    const std::shared_ptr<IFileSystemSyncer> _fileSystemSyncer;
    std::string _filePath;
    engine::ObjectGraph _data;
    bool _hasSaveFailed = false;
};

}    // namespace Tessaro
