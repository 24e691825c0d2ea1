/*
 * Carries out file operations on the operating system's files by forwarding them to the engine.
 * Two stateless objects handle directories and whole files, and an opened file gets a wrapper that
 * owns its stream. Reads and writes of whole files are also reported to the storage profiler,
 * after the transfer, so one that throws is not counted. Work done through an opened stream is not
 * reported here.
 */
#include "core_runtime/storage/FileSystem.h"

#include "core_runtime/storage/FileUtil.h"
#include "core_runtime/storage/StorageProfiler.h"
#include "engine/base/text.h"

namespace Vantor::Core::Util {

namespace files = engine::files;
namespace StorageProfiler = Storage::Profiling::StorageProfiler;
using std::string, std::vector;

namespace {

// The profiler counts a text's bytes in UTF-16.
std::uint64_t ProfiledSize(std::string_view text) { return 2 * engine::Utf16Length(text); }

// The overrides are private, so they can be called only through the interface.
class FileSystemDirectory : public IFileSystemDirectory {
    vector<string> GetDirectories(const string& path) override { return files::ListDirectories(path); }
    vector<string> GetFiles(const string& path) override { return files::ListFiles(path); }
    void CreateDirectory(const string& path) override { files::CreateDirectory(path); }
    bool Exists(const string& path) override { return files::DirectoryExists(path); }
    void Delete(const string& path, bool recursive) override { files::DeleteDirectory(path, recursive); }
    void Move(const string& source, const string& destination) override { files::Move(source, destination); }
};

class FileSystemFile : public IFileSystemFile {
    void WriteAllText(const string& path, std::string_view contents) override {
        files::WriteText(path, contents);
        // The size is worked out only when the profiler is on, as it takes a pass over the text.
        if (StorageProfiler::IsEnabled()) StorageProfiler::RegisterStorageOutputTransfer(path, ProfiledSize(contents));
    }
    string ReadAllText(const string& path) override {
        string text = files::ReadText(path);
        if (StorageProfiler::IsEnabled()) StorageProfiler::RegisterStorageInputTransfer(path, ProfiledSize(text));
        return text;
    }
    vector<string> ReadAllLines(const string& path) override {
        vector<string> lines = files::ReadLines(path);
        // The line breaks are gone by now and are not counted: the lines "ab" and "c" give 3
        // units, so 6 bytes.
        if (StorageProfiler::IsEnabled())
            StorageProfiler::RegisterStorageInputTransfer(path, ProfiledSize(engine::Join(lines, "")));
        return lines;
    }
    void WriteAllBytes(const string& path, const engine::Bytes& bytes) override {
        // FileUtil reports the transfer itself; doing it here as well would count the bytes twice.
        FileUtil::WriteAllBytes(path, bytes);
    }
    engine::Bytes ReadAllBytes(const string& path) override { return FileUtil::ReadAllBytes(path); }
    bool Exists(const string& path) override { return files::FileExists(path); }
    void Move(const string& source, const string& destination) override { files::Move(source, destination); }
    void Delete(const string& path) override { files::DeleteFile(path); }
    void SetAttributes(const string& path, FileAttributes attributes) override {
        // Any value other than ReadOnly, so Normal too, clears the read-only mark.
        files::SetReadOnly(path, attributes == FileAttributes::ReadOnly);
    }
};

class FileStreamInSystem : public IFileStreamWrapper {
public:
    explicit FileStreamInSystem(std::unique_ptr<engine::FileStream> stream) : _stream(std::move(stream)) {}
    engine::FileStream& Stream() override {
        // The pointer is null once Dispose has run. References handed out earlier dangle from then
        // on.
        if (!_stream) throw engine::FileError(engine::FileError::Kind::Other, "The file is closed.");
        return *_stream;
    }
    void Flush(bool toDisk) override {
        // Without `toDisk` this does nothing, even on a closed file; with it, a closed file
        // throws.
        if (toDisk) Stream().Flush();
    }    // the program itself buffers nothing
    void Dispose() override { _stream.reset(); }

private:
    std::unique_ptr<engine::FileStream> _stream;
};

}    // namespace

FileSystem::FileSystem()
    : _directory(std::make_unique<FileSystemDirectory>()), _file(std::make_unique<FileSystemFile>()) {}

std::unique_ptr<IFileStreamWrapper> FileSystem::FileStream(const string& path, FileMode mode, FileAccess access,
                                                           FileSharing share) {
    return std::make_unique<FileStreamInSystem>(files::Open(path, mode, access, share));
}

}    // namespace Vantor::Core::Util
