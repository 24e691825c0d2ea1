#pragma once
#include "core_runtime/storage/IFileSystem.h"
#include "engine/base/value.h"

namespace Vantor::Core::Util {

// A tree of files for tests, on a disk that can be full. A directory is a map: maps in it are directories, texts are
// files.
class FileSystemInMemory : public IFileSystem {
public:
    static constexpr std::string_view Separator = "/";

    // Without a root it starts empty; paths without a leading separator start from `cwd`.
    explicit FileSystemInMemory(std::shared_ptr<engine::ValueMap> root = {}, std::string cwd = {});
    IFileSystemDirectory& Directory() override { return *_directory; }
    IFileSystemFile& File() override { return *_file; }

    // What is written to a stream is in the file once the stream is disposed. Access and sharing don't matter.
    std::unique_ptr<IFileStreamWrapper> FileStream(const std::string& path, FileMode mode,
                                                   FileAccess access = FileAccess::ReadWrite,
                                                   FileSharing share = FileSharing::Read) override;

    bool StorageIsFull() const;
    void SetStorageIsFull(bool isFull);

private:
    struct State;
    class FileSystemDirectoryInMemory;
    class FileSystemFileInMemory;

    std::shared_ptr<State> _state;
    std::unique_ptr<IFileSystemDirectory> _directory;
    std::unique_ptr<IFileSystemFile> _file;
};

}    // namespace Vantor::Core::Util
