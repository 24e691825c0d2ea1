/*
 * Keeps a whole file system in nested maps, so that code using files can run without a disk.
 * Directory and file operations share one State, which turns a path into a map or an entry and
 * holds the disk-full switch. A stream works on its own copy of a file's text; a writable one puts
 * the text back through State when it is disposed. Every write of file contents goes through
 * State::Write, which is where a full disk is noticed.
 */
#include "core_runtime/storage/FileSystemInMemory.h"

#include <filesystem>

#include "engine/base/event.h"
#include "engine/base/text.h"

namespace Vantor::Core::Util {

using engine::FileError, engine::Value, engine::ValueMap;
using std::string, std::vector;
using Kind = FileError::Kind;

static constexpr const char* NoSuchPath =
    "The specified path is not found or is invalid (for example, it is on an unmapped drive).";

// Shared by the file system, its two operation objects and the writable streams, so a stream can
// still save after the file system itself is gone.
struct FileSystemInMemory::State {
    std::shared_ptr<ValueMap> root;
    string cwd;
    bool storageIsFull = false;

    string Absolute(const string& path) const {
        // With a cwd of "/home", "a/b" becomes "/home/a/b". Parts such as ".." are not resolved;
        // GetDirectory looks them up as plain names.
        return path.starts_with(Separator) ? path : (std::filesystem::path(cwd) / path).string();
    }

    // None when there is no such directory.
    std::shared_ptr<ValueMap> GetDirectory(const string& path, bool creating = false) const {
        // Walks down from the root one name at a time. Empty names are skipped, so "/a//b/" leads
        // to the same map as "/a/b", and "/" gives the root itself.
        auto directory = root;
        for (const string& name : engine::Split(Absolute(path), Separator, /*skipEmpty=*/true)) {
            if (!directory->Has(name)) {
                if (!creating) return nullptr;
                // Parents are added on the way down. If a later name turns out to be a file, the
                // directories added before it stay.
                directory->Set(name, ValueMap());
            }
            directory = directory->Find(name)->Map();
            // Applies to the last name too: a path that names a file throws here, while a missing
            // one gives null.
            if (!directory) throw FileError(Kind::Other, "The directory specified by path is a file");
        }
        return directory;
    }

    // Where something is or would be.
    struct Place {
        std::shared_ptr<ValueMap> parent;    // may be none
        string name;

        const Value* Find() const { return parent ? parent->Find(name) : nullptr; }
    };
    Place Locate(const string& path) const {
        std::filesystem::path absolute = Absolute(path);
        if (!absolute.has_filename()) absolute = absolute.parent_path();    // "/a/" is "/a"
        if (!absolute.has_filename()) return {};                            // the root has no parent
        // For "/a/b.txt" this is the map of "/a" and the name "b.txt". The parent is only looked
        // up, never created.
        return {GetDirectory(absolute.parent_path().string()), absolute.filename().string()};
    }

    void CheckSpace() const {
        if (storageIsFull) throw FileError(Kind::DiskFull, "Disk Full");
    }

    string Read(const string& path) const {
        const Place place = Locate(path);
        const Value* file = place.Find();
        if (!file) throw FileError(Kind::NotFound, NoSuchPath);
        // A value without text is a directory.
        if (!file->Text()) throw FileError(Kind::Access, "path specified a directory.");
        return *file->Text();
    }

    void Write(const string& path, std::string_view contents) const {
        // Comes before the path checks, so a full disk is reported even for a bad path. Writing an
        // empty text or replacing a long one with a shorter one fails as well.
        CheckSpace();
        const Place place = Locate(path);
        if (!place.parent) throw FileError(Kind::NotFound, NoSuchPath);
        // Without this check the new text would replace a directory and everything in it.
        if (place.Find() && !place.Find()->Text()) throw FileError(Kind::Access, "path specified a directory.");
        place.parent->Set(place.name, contents);
    }
};

class FileSystemInMemory::FileSystemDirectoryInMemory : public IFileSystemDirectory {
public:
    explicit FileSystemDirectoryInMemory(std::shared_ptr<State> state) : _state(std::move(state)) {}

    // The listed paths start with the path as given: "a" yields "a/sub". GetFiles starts them with
    // the absolute path: with a cwd of "/", "a" yields "/a/f.txt".
    vector<string> GetDirectories(const string& path) override { return List(path, path, true); }
    vector<string> GetFiles(const string& path) override { return List(path, _state->Absolute(path), false); }
    void CreateDirectory(const string& path) override { _state->GetDirectory(path, /*creating=*/true); }
    bool Exists(const string& path) override { return _state->GetDirectory(path) != nullptr; }

    void Delete(const string& path, bool recursive) override {
        const auto place = _state->Locate(path);
        const Value* child = place.Find();
        // The root ends up here as well, since it has no parent to be removed from.
        if (!child) throw FileError(Kind::NotFound, NoSuchPath);
        if (!child->Map())
            throw FileError(Kind::Other, "A file with the same name and location specified by path exists.");
        if (!child->Map()->Empty() && !recursive)
            throw FileError(Kind::Other, "The directory specified by path is not empty.");
        place.parent->Remove(place.name);
    }

    void Move(const string& source, const string& destination) override {
        const auto directory = _state->GetDirectory(source);
        const auto place = _state->Locate(destination);
        if (!directory)
            throw FileError(
                Kind::NotFound,
                "The path specified by sourceDirName is invalid (for example, it is on an unmapped drive).");
        if (place.Find())
            throw FileError(Kind::Exists, "destDirName already exists. See the Note in the Remarks section.");
        if (!place.parent)
            throw FileError(Kind::NotFound,
                            "The path specified by sourceDirName is invalid (for example, it is on an unmapped drive)");
        // Climbs from the destination to the root and compares maps by identity, not by path text.
        // Moving "/a" to "/a/b/c" checks "/a/b", then "/a", and throws there. Otherwise the tree
        // would be hung below itself and then cut off with the source. Moving the root fails the
        // same way, as every climb ends at it.
        for (auto parent = std::filesystem::path(_state->Absolute(destination)); parent.has_relative_path();) {
            parent = parent.parent_path();
            if (_state->GetDirectory(parent.string()) == directory)
                throw FileError(Kind::Other, "A directory can't move into itself.");
        }
        // All checks lie before this line, so a refused move leaves the tree unchanged. The source
        // entry still has its children when it is deleted, hence the recursive flag.
        place.parent->Set(place.name, directory);
        Delete(source, /*recursive=*/true);
    }

private:
    // Looks at direct children only. One flag serves both listings: a child is taken when being a
    // map agrees with `directories`.
    vector<string> List(const string& path, const std::filesystem::path& prefix, bool directories) const {
        const auto directory = _state->GetDirectory(path);
        if (!directory) throw FileError(Kind::NotFound, NoSuchPath);
        vector<string> paths;
        for (const auto& [name, child] : *directory)
            if ((child.Map() != nullptr) == directories) paths.push_back((prefix / name).string());
        return paths;
    }

    std::shared_ptr<State> _state;
};

class FileSystemInMemory::FileSystemFileInMemory : public IFileSystemFile {
public:
    explicit FileSystemFileInMemory(std::shared_ptr<State> state) : _state(std::move(state)) {}

    void WriteAllText(const string& path, std::string_view contents) override { _state->Write(path, contents); }
    void WriteAllBytes(const string& path, const engine::Bytes& bytes) override {
        // Bytes are kept as text too, so a file written as bytes can be read as text and the other
        // way round.
        _state->Write(path, engine::ToText(bytes));
    }
    string ReadAllText(const string& path) override { return _state->Read(path); }
    engine::Bytes ReadAllBytes(const string& path) override { return engine::ToBytes(_state->Read(path)); }

    // Leaves an empty line out. Files with more than one are not supported.
    vector<string> ReadAllLines(const string& path) override {
        const string text = _state->Read(path);
        const vector<string> lines = engine::Split(text, "\n", /*skipEmpty=*/true);
        // One empty piece is tolerated because a final line break makes one: "a\nb\n" splits into
        // 3 pieces with 2 lines, and 3 is below 4. "a\n\nb\n" splits into 4 pieces and throws.
        if (engine::Split(text, "\n").size() >= lines.size() + 2)
            throw std::logic_error("Not implemented: empty lines");
        return lines;
    }

    // Read does the whole test: a missing path, a directory, or a path that leads through a file
    // throws a FileError, which becomes false.
    bool Exists(const string& path) override try {
        _state->Read(path);
        return true;
    } catch (const FileError&) { return false; }

    void Move(const string& source, const string& destination) override {
        if (!Exists(source)) throw FileError(Kind::NotFound, "sourceFileName was not found.");
        if (Exists(destination)) throw FileError(Kind::Exists, "destFileName already exists.");
        // A directory at the destination passes the check above, but Write refuses it. Since the
        // source is deleted last, a failed write, a full disk included, loses nothing.
        _state->Write(destination, _state->Read(source));    // first: it may fail
        Delete(source);
    }

    void Delete(const string& path) override {
        const auto place = _state->Locate(path);
        if (!place.parent) throw FileError(Kind::NotFound, NoSuchPath);
        if (place.Find() && !place.Find()->Text()) throw FileError(Kind::Access, "path specified a directory.");
        place.parent->Remove(place.name);
    }

    void SetAttributes(const string&, FileAttributes) override {
        throw std::logic_error("Not implemented: attributes");
    }

private:
    std::shared_ptr<State> _state;
};

// A given root is used directly, so the caller can prepare the tree and see later changes in it.
// `_state` must be initialised before the other two members, which copy its pointer; that follows
// their order in the class.
FileSystemInMemory::FileSystemInMemory(std::shared_ptr<ValueMap> root, string cwd)
    : _state(std::make_shared<State>(root ? std::move(root) : std::make_shared<ValueMap>(),
                                     cwd.empty() ? string(Separator) : std::move(cwd)))
    , _directory(std::make_unique<FileSystemDirectoryInMemory>(_state))
    , _file(std::make_unique<FileSystemFileInMemory>(_state)) {}

bool FileSystemInMemory::StorageIsFull() const { return _state->storageIsFull; }
// Takes effect at once for streams already open, as they ask the same State on flush and on
// disposal.
void FileSystemInMemory::SetStorageIsFull(bool isFull) { _state->storageIsFull = isFull; }

namespace {

class MemoryStream : public engine::FileStream {
public:
    explicit MemoryStream(string contents) : contents(std::move(contents)) {}

    std::size_t Read(std::uint8_t* bytes, std::size_t count) override {
        const std::size_t copied =
            _position < contents.size() ? contents.copy(reinterpret_cast<char*>(bytes), count, _position) : 0;
        _position += copied;
        return copied;
    }
    void Write(const std::uint8_t* bytes, std::size_t count) override {
        if (!flush) throw FileError(Kind::Access, "The stream is open for reading only.");
        // Grows the text but never shrinks it. With 5 bytes and position 8, writing 2 bytes makes
        // it 10 long, and bytes 5 to 7 are zero.
        contents.resize(std::max(contents.size(), _position + count));
        std::copy_n(bytes, count, contents.begin() + static_cast<std::ptrdiff_t>(_position));
        _position += count;
    }
    void Flush() override {
        if (flush) flush();
    }
    std::int64_t Length() const override { return static_cast<std::int64_t>(contents.size()); }
    std::int64_t Position() const override { return static_cast<std::int64_t>(_position); }
    void Seek(std::int64_t position) override { _position = Checked(position); }
    // Leaves the position where it is, even if that is now beyond the end.
    void SetLength(std::int64_t length) override { contents.resize(Checked(length)); }

    string contents;
    std::function<void()> flush;    // null if the stream is read-only

private:
    static std::size_t Checked(std::int64_t place) {
        // A negative number would turn into a huge unsigned one.
        if (place < 0) throw FileError(Kind::Other, "The place lies before the start of the file.");
        return static_cast<std::size_t>(place);
    }

    std::size_t _position = 0;
};

class FileStreamInMemory : public IFileStreamWrapper {
public:
    using Save = std::function<void(std::string_view contents)>;

    FileStreamInMemory(string contents, std::function<void()> flush, Save save)
        : _stream(std::move(contents)), _save(std::move(save)) {
        _stream.flush = std::move(flush);
    }
    ~FileStreamInMemory() override {
        try {
            // A destructor must not let an exception out, and saving may throw, for example on a
            // full disk. The error is therefore only reported; callers who need to know call
            // Dispose themselves.
            Dispose();
        } catch (...) { engine::ReportException(); }
    }
    engine::FileStream& Stream() override { return _stream; }
    void Flush(bool) override { _stream.Flush(); }
    void Dispose() override {
        // Cleared only after a successful save, so a repeated Dispose does nothing, while a failed
        // one is tried again by the next call or the destructor.
        if (_save) _save(_stream.contents);
        _save = nullptr;
    }

private:
    MemoryStream _stream;
    Save _save;
};

}    // namespace

std::unique_ptr<IFileStreamWrapper> FileSystemInMemory::FileStream(const string& path, FileMode mode, FileAccess,
                                                                   FileSharing) {
    if (mode == FileMode::Open)
        return std::make_unique<FileStreamInMemory>(_state->Read(path), /*flush=*/nullptr, /*save=*/nullptr);
    if (mode != FileMode::Create && mode != FileMode::CreateNew)
        throw std::logic_error("Not implemented: this file mode");
    if (mode == FileMode::CreateNew) _file->Delete(path);
    // Makes the file exist from the moment it is opened, and lets a bad path or a full disk fail
    // here. An existing file keeps its old text until the stream is disposed, though the stream
    // starts empty.
    if (!_file->Exists(path)) _state->Write(path, "");
    return std::make_unique<FileStreamInMemory>(
        "", [state = _state] { state->CheckSpace(); },
        [state = _state, path](std::string_view contents) { state->Write(path, contents); });
}

}    // namespace Vantor::Core::Util
