#pragma once
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/date_time.h"

namespace engine {

// Everything that is written here is private to the user: directories 0700, files 0600. Any thread.
struct FileError : std::runtime_error {
    enum class Kind { Other, NotFound, Exists, Access, DiskFull };
    FileError(Kind kind, const std::string& what) : std::runtime_error(what), kind(kind) {}
    Kind kind;
};

enum class FileMode { CreateNew, Create, Open, OpenOrCreate, Truncate, Append };
enum class FileAccess { Read = 1, Write = 2, ReadWrite = 3 };
enum class FileSharing { None = 0, Read = 1, Write = 2, ReadWrite = 3 };

class FileStream {
public:
    virtual ~FileStream() = default;                                         // closes, but doesn't flush
    virtual std::size_t Read(std::uint8_t* bytes, std::size_t count) = 0;    // 0 at the end
    virtual void Write(const std::uint8_t* bytes, std::size_t count) = 0;
    virtual void Flush() = 0;    // through to the disk
    virtual std::int64_t Length() const = 0;
    virtual std::int64_t Position() const = 0;
    virtual void Seek(std::int64_t position) = 0;
    virtual void SetLength(std::int64_t length) = 0;
};

struct FileInfo {
    std::int64_t length = 0;
    DateTime created, written;    // UTC
    bool isReadOnly = false;
};

// All throw FileError.
namespace files {

bool FileExists(const std::string& path);    // throws, too, where nobody can tell
bool DirectoryExists(const std::string& path);
std::vector<std::string> ListFiles(const std::string& directory);    // direct children, full paths, by name
std::vector<std::string> ListDirectories(const std::string& directory);
void CreateDirectory(const std::string& path);    // with its parents
void DeleteFile(const std::string& path);         // harmless when there is none
void DeleteDirectory(const std::string& path, bool recursive);
void Move(const std::string& from, const std::string& to);    // a file or a directory; fails when `to` exists
FileInfo GetInfo(const std::string& path);
void SetReadOnly(const std::string& path, bool readOnly);

std::string ReadText(const std::string& path);
std::vector<std::string> ReadLines(const std::string& path);
Bytes ReadBytes(const std::string& path);
void WriteText(const std::string& path, std::string_view text);
void WriteBytes(const std::string& path, const Bytes& bytes);
void AppendText(const std::string& path, std::string_view text);

// Written beside and renamed: whoever is killed leaves the old file or the new one. Another thread flushes it to the
// disk, which can take seconds; after a power cut before that, the next run may read the old one. Keys and what was
// paid for are flushed Now, before this returns, and so is every file where the disk has no hard links. A device, a
// pipe or an open file such as /dev/stdout is only written to.
enum class Flushing { Later, Now };
void Replace(const std::string& path, std::string_view content, Flushing flushing = Flushing::Later);
// For the end of the program: gives the other thread a moment. False when that was too short.
bool FinishFlushes();

std::unique_ptr<FileStream> Open(const std::string& path, FileMode mode, FileAccess access,
                                 FileSharing sharing = FileSharing::Read);

// Where the program keeps its files; empty when there is no such place, and callers then keep nothing.
std::string DataDirectory();
// At the start, and in tests. Creates it; throws when it is closed to this user. One that can't be written is read.
void SetDataDirectory(std::string path);
std::string UserDirectory(std::string_view application);    // the usual data directory; may be empty

}    // namespace files
}    // namespace engine
