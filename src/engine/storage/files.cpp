#include "engine/storage/files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <set>
#include <system_error>
#include <thread>
#include <utility>

#include "engine/base/console.h"
#include "engine/storage/kept_folder.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr const char *ReplacementMark = ".saving-", *FlushedMark = ".flushed";

FileError::Kind KindOf(int code) {
    switch (code) {
        case ENOENT:
        case ENOTDIR: return FileError::Kind::NotFound;
        case EEXIST: return FileError::Kind::Exists;
        case EACCES:
        case EPERM:
        case EROFS:
        case EISDIR: return FileError::Kind::Access;
        case ENOSPC:
        case EDQUOT: return FileError::Kind::DiskFull;
        default: return FileError::Kind::Other;
    }
}

[[noreturn]] void Fail(const std::string& path, int code = errno) {
    throw FileError(KindOf(code), path + ": " + std::generic_category().message(code));
}

DateTime ToDate(const statx_timestamp& time) {
    return DateTime(DateTime::UnixEpochTicks + time.tv_sec * TimeSpan::TicksPerSecond + time.tv_nsec / 100,
                    DateKind::Utc);
}

class SystemFile : public FileStream {
public:
    SystemFile(const std::string& path, int descriptor) : _path(path), _descriptor(descriptor) {
        if (_descriptor < 0) Fail(_path);
    }
    ~SystemFile() override { ::close(_descriptor); }
    SystemFile(const SystemFile&) = delete;

    std::size_t Read(std::uint8_t* bytes, std::size_t count) override {
        ssize_t got;
        do got = ::read(_descriptor, bytes, count);
        while (got < 0 && errno == EINTR);
        if (got < 0) Fail(_path);
        return static_cast<std::size_t>(got);
    }
    void Write(const std::uint8_t* bytes, std::size_t count) override {
        while (count > 0) {
            const ssize_t written = ::write(_descriptor, bytes, count);
            if (written < 0 && errno != EINTR) Fail(_path);
            if (written <= 0) continue;
            bytes += written;
            count -= static_cast<std::size_t>(written);
        }
    }
    void Write(std::string_view text) { Write(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()); }
    void Flush() override {
        if (::fsync(_descriptor) != 0 && errno != EINVAL) Fail(_path);    // EINVAL: nothing that could be flushed
    }
    void BeginFlush() { ::sync_file_range(_descriptor, 0, 0, SYNC_FILE_RANGE_WRITE); }    // doesn't wait for the disk
    std::int64_t Length() const override {
        struct stat status;
        if (::fstat(_descriptor, &status) != 0) Fail(_path);
        return status.st_size;
    }
    std::int64_t Position() const override { return Move(0, SEEK_CUR); }
    void Seek(std::int64_t position) override { Move(position, SEEK_SET); }
    void SeekEnd() { Move(0, SEEK_END); }
    void SetLength(std::int64_t length) override {
        if (::ftruncate(_descriptor, length) != 0) Fail(_path);
    }
    void Lock(bool alone) {
        if (::flock(_descriptor, (alone ? LOCK_EX : LOCK_SH) | LOCK_NB) != 0 && errno == EWOULDBLOCK)
            throw FileError(FileError::Kind::Other, _path + ": in use");
    }

private:
    std::int64_t Move(std::int64_t offset, int from) const {
        const off_t position = ::lseek(_descriptor, offset, from);
        if (position < 0) Fail(_path);
        return position;
    }

    const std::string _path;
    const int _descriptor;
};

SystemFile OpenPlain(const std::string& path, int flags) {
    return SystemFile(path, ::open(path.c_str(), flags | O_CLOEXEC, 0600));
}

template <class Text> Text ReadWhole(const std::string& path) {
    SystemFile file = OpenPlain(path, O_RDONLY);
    Text content;
    std::size_t size = 0;
    content.resize(static_cast<std::size_t>(file.Length()) + 1);    // one byte more, or the loop would grow it in vain
    while (const std::size_t got =
               file.Read(reinterpret_cast<std::uint8_t*>(content.data()) + size, content.size() - size)) {
        size += got;
        if (size == content.size())
            content.resize(2 * size + 4096);    // the file grew, or is one as in /proc, without a length
    }
    content.resize(size);
    return content;
}

// What wasn't written before a power cut reads as zeros. On Btrfs and XFS the whole file may be empty.
bool HasLostBlocks(const std::string& path) try {
    constexpr std::size_t block = 4096;
    const auto content = ReadWhole<std::string>(path);
    if (content.empty()) return true;
    for (std::size_t i = 0; i < content.size(); i += block)
        if (content.find_first_not_of('\0', i) >= std::min(i + block, content.size())) return true;
    return false;
} catch (const FileError& error) {
    if (error.kind != FileError::Kind::NotFound) throw;    // the copy may still be needed
    return false;
}

fs::file_status StatusOf(const std::string& path) {
    std::error_code error;
    const fs::file_status status = fs::status(path, error);
    if (!fs::status_known(status)) Fail(path, error.value());
    return status;
}

std::vector<std::string> List(const std::string& directory, bool directories) {
    if (const auto kept = KeptFolder::Holding(directory)) {
        if (!kept->HasFolder(directory)) Fail(directory, ENOENT);
        return kept->List(directory, directories);
    }
    std::vector<std::string> found;
    try {
        for (const auto& entry : fs::directory_iterator(directory)) {
            std::error_code ignored;    // a broken link counts as a file
            if (entry.is_directory(ignored) == directories) found.push_back(entry.path().string());
        }
    } catch (const fs::filesystem_error& error) { Fail(directory, error.code().value()); }
    std::sort(found.begin(), found.end());
    return found;
}

// Not a device, a pipe, or a link to an open file, as /dev/stdout is one to /proc/self/fd/1: root would take them away
// from all programs.
bool CanBeReplaced(const std::string& path) {
    std::error_code ignored;
    return !fs::is_other(path, ignored) && !fs::read_symlink(path, ignored).string().starts_with("/proc/");
}

void FlushFolderOf(const std::string& path) {
    const std::string parent = fs::path(path).parent_path().string();
    OpenPlain(parent.empty() ? "." : parent, O_RDONLY | O_DIRECTORY).Flush();
}

// False when that failed.
bool FlushReplaced(const std::string& path) try {
    OpenPlain(path, O_RDONLY).Flush();
    FlushFolderOf(path);
    return true;
} catch (const FileError& error) {
    if (error.kind == FileError::Kind::NotFound) return true;    // it was removed since
    console.Error(std::string("It may not outlast a power cut: ") + error.what());
    return false;
}

// What processes that were killed inside Replace left beside the file.
void DeleteUnfinishedReplacements(const std::string& path) {
    const std::string start = fs::path(path).filename().string() + ReplacementMark;
    std::error_code ended;
    for (fs::directory_iterator entry(fs::absolute(path, ended).parent_path(), ended), end; entry != end;
         entry.increment(ended)) {
        if (!entry->path().filename().string().starts_with(start)) continue;
        try {
            OpenPlain(entry->path(), O_RDONLY).Lock(true);
            files::DeleteFile(entry->path());
        } catch (const FileError&) {}    // another process is writing it
    }
}

// Flushes replaced files, one after the other: many changes in a row need one flush. It has a thread of its own, as
// Clock::Advance would wait for one of the pool. Until the new file is on the disk, a copy of the last flushed one
// stays beside it: after a power cut the new one may be full of zeros.
class LateFlushes {
public:
    // Never freed: its thread may outlive the globals.
    static LateFlushes& Get() {
        static LateFlushes& flushes = *new LateFlushes;
        return flushes;
    }

    // Before a file is read: restores the flushed copy if a power cut in an earlier run damaged the file.
    void Mend(const std::string& path) {
        const std::string copy = path + FlushedMark;
        if (!files::FileExists(copy)) return;
        {
            std::lock_guard lock(_mutex);
            if (_changed.contains(path)) return;
            if (!HasLostBlocks(path)) return FlushSoon(path);
            if (::rename(copy.c_str(), path.c_str()) != 0) return;
        }
        console.Warning(path + " was lost; it is as it was before");
    }

    // Once for each path, before the first new file is made beside it: until that is locked, it looks like a leftover.
    void TidyUp(const std::string& path) {
        std::lock_guard lock(_mutex);
        if (_tidied.insert(path).second) DeleteUnfinishedReplacements(path);
    }

    // False when no copy of the old file can be kept: then the new one has to be flushed first.
    bool PutInPlace(const std::string& beside, const std::string& path, files::Flushing flushing) {
        std::unique_ptr<SystemFile> old;    // closed after the lock is released, as that may wait for the disk
        std::lock_guard lock(_mutex);
        if (flushing == files::Flushing::Later && !Keep(path)) return false;
        if (const int file = ::open(path.c_str(), O_PATH | O_CLOEXEC); file >= 0)
            old = std::make_unique<SystemFile>(path, file);
        if (::rename(beside.c_str(), path.c_str()) != 0) Fail(path);
        _changed.insert(path);
        if (flushing == files::Flushing::Now) {
            ::unlink((path + FlushedMark).c_str());
        } else {
            _replaced.push_back(std::move(old));
            FlushSoon(path);
        }
        return true;
    }

    bool Finish() {
        std::unique_lock lock(_mutex);
        return _rest.wait_for(lock, std::chrono::seconds(2), [this] { return !_isRunning; });
    }

private:
    bool Keep(const std::string& path) {
        const std::string copy = path + FlushedMark;
        if (::link(path.c_str(), copy.c_str()) == 0) return true;
        if (errno == EEXIST) return _changed.contains(path);    // the copy of an earlier run may be outdated
        if (errno != ENOENT) return false;                      // there are no hard links
        OpenPlain(copy, O_WRONLY | O_CREAT | O_TRUNC);          // there was no file
        return true;
    }

    void FlushSoon(const std::string& path) {
        _paths.insert(path);
        if (_isRunning) return;
        try {
            std::thread([this] { Run(); }).detach();
            _isRunning = true;
        } catch (const std::system_error&) {}    // no more threads: the next change tries again
    }

    void Run() {
        std::unique_lock lock(_mutex);
        while (!_paths.empty()) {
            const std::string path = _paths.extract(_paths.begin()).value();
            auto replaced = std::exchange(_replaced, {});
            lock.unlock();
            replaced.clear();
            const bool isFlushed = FlushReplaced(path);
            lock.lock();
            if (isFlushed && !_paths.contains(path)) ::unlink((path + FlushedMark).c_str());
        }
        _isRunning = false;
        _rest.notify_all();
    }

    std::mutex _mutex;
    std::condition_variable _rest;
    std::set<std::string> _paths;    // that wait for their flush
    std::set<std::string> _tidied;
    std::set<std::string> _changed;    // by this run, which also made the copies beside them
    std::vector<std::unique_ptr<SystemFile>> _replaced;
    bool _isRunning = false;
};

template <class Text> Text ReadMended(const std::string& path) {
    if (const auto kept = KeptFolder::Holding(path)) {
        const std::string_view* content = kept->Find(path);
        if (!content) Fail(path, ENOENT);
        return {content->begin(), content->end()};
    }
    LateFlushes::Get().Mend(path);
    return ReadWhole<Text>(path);
}

struct {
    std::mutex mutex;
    std::string path;
} dataDirectory;

}    // namespace

namespace files {

bool FileExists(const std::string& path) {
    if (const auto kept = KeptFolder::Holding(path)) return kept->Find(path);
    const fs::file_status status = StatusOf(path);
    return fs::exists(status) && !fs::is_directory(status);
}

bool DirectoryExists(const std::string& path) {
    if (const auto kept = KeptFolder::Holding(path)) return kept->HasFolder(path);
    return fs::is_directory(StatusOf(path));
}

std::vector<std::string> ListFiles(const std::string& directory) { return List(directory, false); }
std::vector<std::string> ListDirectories(const std::string& directory) { return List(directory, true); }

void CreateDirectory(const std::string& path) {
    if (DirectoryExists(path)) return;
    const std::string parent = fs::path(path).parent_path().string();
    if (!parent.empty() && parent != path) CreateDirectory(parent);
    if (::mkdir(path.c_str(), 0700) == 0) return;
    const int reason = errno;    // which DirectoryExists changes
    if (!DirectoryExists(path)) Fail(path, reason);
}

void DeleteFile(const std::string& path) {
    if (::unlink(path.c_str()) != 0 && errno != ENOENT) Fail(path);
}

void DeleteDirectory(const std::string& path, bool recursive) {
    if (recursive && DirectoryExists(path)) {
        std::error_code error;
        do fs::remove_all(path, error);
        while (error == std::errc::no_such_file_or_directory);    // somebody else removed a file in it
        if (error) Fail(path, error.value());
    } else if (::rmdir(path.c_str()) != 0) {
        Fail(path);
    }
}

void Move(const std::string& from, const std::string& to) {
    if (::renameat2(AT_FDCWD, from.c_str(), AT_FDCWD, to.c_str(), RENAME_NOREPLACE) == 0) return;
    if (errno != EINVAL) Fail(errno == EEXIST ? to : from);
    if (FileExists(to) || DirectoryExists(to)) Fail(to, EEXIST);    // a file system that doesn't know the flag
    if (::rename(from.c_str(), to.c_str()) != 0) Fail(from);
}

FileInfo GetInfo(const std::string& path) {
    struct statx status;
    if (::statx(AT_FDCWD, path.c_str(), 0, STATX_BASIC_STATS | STATX_BTIME, &status) != 0) Fail(path);
    const bool knowsBirth = status.stx_mask & STATX_BTIME;
    return {.length = static_cast<std::int64_t>(status.stx_size),
            .created = ToDate(knowsBirth ? status.stx_btime : status.stx_mtime),
            .written = ToDate(status.stx_mtime),
            .isReadOnly = !(status.stx_mode & 0222)};
}

void SetReadOnly(const std::string& path, bool readOnly) {
    struct stat status;
    if (::stat(path.c_str(), &status) != 0) Fail(path);
    const mode_t mode = readOnly ? status.st_mode & ~0222u : status.st_mode | 0200;
    if (::chmod(path.c_str(), mode & 07777) != 0) Fail(path);
}

std::string ReadText(const std::string& path) { return ReadMended<std::string>(path); }
Bytes ReadBytes(const std::string& path) { return ReadMended<Bytes>(path); }

std::vector<std::string> ReadLines(const std::string& path) {
    const std::string text = ReadText(path);
    std::vector<std::string> lines;
    const std::string_view mark = "\uFEFF";    // as some editors begin a file
    for (std::size_t start = text.starts_with(mark) ? mark.size() : 0; start < text.size();) {
        const std::size_t end = std::min(text.find_first_of("\r\n", start), text.size());
        lines.push_back(text.substr(start, end - start));
        start = end + (text.compare(end, 2, "\r\n") == 0 ? 2 : 1);
    }
    return lines;
}

void WriteText(const std::string& path, std::string_view text) {
    OpenPlain(path, O_WRONLY | O_CREAT | O_TRUNC).Write(text);
}

void WriteBytes(const std::string& path, const Bytes& bytes) {
    WriteText(path, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

void AppendText(const std::string& path, std::string_view text) {
    OpenPlain(path, O_WRONLY | O_CREAT | O_APPEND).Write(text);
}

void Replace(const std::string& path, std::string_view content, Flushing flushing) {
    if (!CanBeReplaced(path)) return WriteText(path, content);
    LateFlushes::Get().TidyUp(path);
    std::string beside = path + ReplacementMark + "XXXXXX";
    try {
        SystemFile file(path, ::mkostemp(beside.data(), O_CLOEXEC));    // 0600
        file.Lock(true);                                                // tells another process that it is no leftover
        file.Write(content);
        if (flushing == Flushing::Later) {
            file.BeginFlush();    // else a power cut may leave an empty file on ext4
            if (LateFlushes::Get().PutInPlace(beside, path, flushing)) return;
        }
        file.Flush();
        LateFlushes::Get().PutInPlace(beside, path, Flushing::Now);
    } catch (...) {
        ::unlink(beside.c_str());
        throw;
    }
    FlushFolderOf(path);
}

bool FinishFlushes() { return LateFlushes::Get().Finish(); }

std::unique_ptr<FileStream> Open(const std::string& path, FileMode mode, FileAccess access, FileSharing sharing) {
    int flags = access == FileAccess::Read ? O_RDONLY : access == FileAccess::Write ? O_WRONLY : O_RDWR;
    if (mode != FileMode::Open && mode != FileMode::Truncate) flags |= O_CREAT;
    if (mode == FileMode::CreateNew) flags |= O_EXCL;
    if (mode == FileMode::Append) flags |= O_APPEND;
    LateFlushes::Get().Mend(path);
    auto file = std::make_unique<SystemFile>(path, ::open(path.c_str(), flags | O_CLOEXEC, 0600));
    file->Lock(sharing == FileSharing::None);
    if (mode == FileMode::Create || mode == FileMode::Truncate)
        file->SetLength(0);    // O_TRUNC would empty a file that another process has locked
    if (mode == FileMode::Append) file->SeekEnd();
    return file;
}

std::string UserDirectory(std::string_view application) {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    if (data && *data == '/') return (fs::path(data) / application).string();
    return home && *home ? (fs::path(home) / ".local/share" / application).string() : "";
}

std::string DataDirectory() {
    std::lock_guard lock(dataDirectory.mutex);
    return dataDirectory.path;
}

void SetDataDirectory(std::string path) {
    if (!path.empty() && !DirectoryExists(path)) try {
            CreateDirectory(path);
        } catch (const FileError& error) {
            console.Error(std::string("Nothing will be kept: ") + error.what());
            path.clear();
        }
    if (!path.empty() && ::access(path.c_str(), R_OK | X_OK) != 0) Fail(path);
    if (!path.empty() && ::access(path.c_str(), W_OK) != 0)
        console.Error("Nothing new will be kept: " + path + " can't be written");
    std::lock_guard lock(dataDirectory.mutex);
    dataDirectory.path = std::move(path);
}

}    // namespace files
}    // namespace engine
