#pragma once
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core_runtime/storage/IFileSystem.h"

namespace Vantor::Orvik::Services::Common {

// The files of one storage, a batch each, of which one is open for writing. Not thread-safe. Operations throw
// engine::FileError.
class BatchFiles {
public:
    BatchFiles(std::shared_ptr<Core::Util::IFileSystem> fileSystem, std::string directory, std::string prefix)
        : _fileSystem(std::move(fileSystem)), _directory(std::move(directory)), _prefix(std::move(prefix)) {}

    // Renames the files of earlier runs, so no batch of this run overwrites them, and returns the new paths. These keep
    // the prefix: the next run finds what this one doesn't delete. A file that can't be renamed is left alone in this
    // run.
    std::vector<std::string> SetAside();
    std::vector<std::string> ReadLastLines(const std::string& path, std::size_t limit) const;
    void Delete(const std::string& path);

    void Open(int batchId);    // as an empty file
    bool IsOpen() const { return _stream != nullptr; }
    void Append(std::string line);
    void Flush();    // through to the disk
    void Close() noexcept { _stream.reset(); }
    void DeleteBatch(int batchId);
    void DeleteCurrentBatch() { DeleteBatch(_currentBatchId); }
    void CloseAndTidy();    // leaves no empty batch and no empty directory behind

private:
    std::string BatchPath(int batchId) const;
    std::string FreeAsidePath(int& number) const;

    const std::shared_ptr<Core::Util::IFileSystem> _fileSystem;
    const std::string _directory, _prefix;
    std::set<std::string> _left;    // files of earlier runs that couldn't be renamed
    std::unique_ptr<Core::Util::IFileStreamWrapper> _stream;
    int _currentBatchId = 0;
    bool _currentBatchEmpty = true;
};

}    // namespace Vantor::Orvik::Services::Common
