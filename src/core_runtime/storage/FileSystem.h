/*
 * Declares the file system that works on real files. It owns one directory object and one file
 * object for its whole life and hands out references to them, while each opened stream belongs to
 * the caller.
 */
#pragma once
#include "core_runtime/storage/IFileSystem.h"

namespace Vantor::Core::Util {

// The files of the operating system.
class FileSystem : public IFileSystem {
public:
    FileSystem();
    IFileSystemDirectory& Directory() override { return *_directory; }
    IFileSystemFile& File() override { return *_file; }
    std::unique_ptr<IFileStreamWrapper> FileStream(const std::string& path, FileMode mode,
                                                   FileAccess access = FileAccess::ReadWrite,
                                                   FileSharing share = FileSharing::Read) override;

private:
    // References from Directory() and File() point into these objects, so they must not outlive
    // the file system.
    std::unique_ptr<IFileSystemDirectory> _directory;
    std::unique_ptr<IFileSystemFile> _file;
};

}    // namespace Vantor::Core::Util
