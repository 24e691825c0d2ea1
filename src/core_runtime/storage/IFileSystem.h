/*
 * Defines the interfaces through which code reaches files, so that the real disk can be exchanged
 * for a tree in memory. A file system gives access to one object for directories and one for whole
 * files, and opens streams for piecewise work. Callers own the stream wrappers they get and should
 * dispose them to learn of a failed save.
 */
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/storage/files.h"

namespace Vantor::Core::Util {

using engine::FileAccess, engine::FileMode, engine::FileSharing;
enum class FileAttributes { ReadOnly = 1, Normal = 128 };

// An open file. The destructor closes it; Dispose does so earlier, and throws on failure.
class IFileStreamWrapper {
public:
    // Virtual because wrappers are owned and destroyed through pointers to this interface.
    virtual ~IFileStreamWrapper() = default;
    virtual engine::FileStream& Stream() = 0;    // until disposed
    // `toDisk` asks for more than emptying the program's own buffers; an implementation without
    // such buffers may ignore a call with false.
    virtual void Flush(bool toDisk) = 0;
    virtual void Dispose() = 0;
};

class IFileSystemDirectory {
public:
    virtual ~IFileSystemDirectory() = default;
    virtual std::vector<std::string> GetDirectories(const std::string& path) = 0;    // direct children, with the path
    virtual std::vector<std::string> GetFiles(const std::string& path) = 0;
    virtual void CreateDirectory(const std::string& path) = 0;    // with its parents
    virtual bool Exists(const std::string& path) = 0;
    // The default applies to calls through this interface. Without `recursive`, the in-memory
    // version refuses a directory that isn't empty.
    virtual void Delete(const std::string& path, bool recursive = false) = 0;
    virtual void Move(const std::string& sourceDirName, const std::string& destDirName) = 0;
};

class IFileSystemFile {
public:
    virtual ~IFileSystemFile() = default;
    virtual void WriteAllText(const std::string& path, std::string_view contents) = 0;
    virtual void WriteAllBytes(const std::string& path, const engine::Bytes& bytes) = 0;
    virtual std::string ReadAllText(const std::string& path) = 0;
    virtual std::vector<std::string> ReadAllLines(const std::string& path) = 0;
    virtual engine::Bytes ReadAllBytes(const std::string& path) = 0;
    virtual bool Exists(const std::string& path) = 0;
    virtual void Move(const std::string& sourceFileName, const std::string& destFileName) = 0;
    virtual void Delete(const std::string& path) = 0;
    // The in-memory version throws std::logic_error here, which a handler for FileError doesn't
    // catch.
    virtual void SetAttributes(const std::string& path, FileAttributes fileAttributes) = 0;
};

// The system's files, or a test's. Operations throw engine::FileError.
class IFileSystem {
public:
    virtual ~IFileSystem() = default;
    virtual IFileSystemDirectory& Directory() = 0;
    virtual IFileSystemFile& File() = 0;
    // Default arguments follow the static type of the object, so overrides that repeat them must
    // keep the same values.
    virtual std::unique_ptr<IFileStreamWrapper> FileStream(const std::string& path, FileMode mode,
                                                           FileAccess access = FileAccess::ReadWrite,
                                                           FileSharing share = FileSharing::Read) = 0;
};

}    // namespace Vantor::Core::Util
