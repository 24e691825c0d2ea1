/*
 * Names, writes and removes the batch files of one storage. SetAside has to run before the first
 * Open, because Open empties whatever file has the batch's name. After that one stream at a time
 * is open: Append fills it, Flush forces it to the disk, and DeleteBatch or CloseAndTidy removes
 * what is no longer needed. The current id and the empty flag outlive the stream, so a batch can
 * still be deleted after it was closed.
 */
#include "sdk_services/jobstorage/BatchFiles.h"

#include <algorithm>

#include "engine/base/console.h"
#include "engine/base/format.h"

namespace Vantor::Orvik::Services::Common {

static constexpr const char* asideMark = ".loading.";    // sorts before the batches' numbers, as these files are older

std::string BatchFiles::BatchPath(int batchId) const {
    // With the prefix "TrackCalls", batch 3 is TrackCalls3.txt, or TrackCalls3.next.txt if an
    // earlier run's file of that name couldn't be moved. The lookup compares text, so GetFiles
    // must return paths in the form built here.
    const std::string path = engine::Format("{0}/{1}{2}.txt", _directory, _prefix, batchId);
    return _left.contains(path) ? engine::Format("{0}/{1}{2}.next.txt", _directory, _prefix, batchId) : path;
}

// The caller's number moves on with each try, so a later call doesn't test the same names again.
// If 0000 is still there from an earlier run, the first file gets 0001.
std::string BatchFiles::FreeAsidePath(int& number) const {
    std::string path;
    do path = engine::Format("{0}/{1}{2}{3:D4}.txt", _directory, _prefix, asideMark, number++);
    while (_fileSystem->File().Exists(path));
    return path;
}

std::vector<std::string> BatchFiles::SetAside() {
    if (!_fileSystem->Directory().Exists(_directory)) return {};
    std::vector<std::string> found = _fileSystem->Directory().GetFiles(_directory), aside;
    std::ranges::sort(found);
    int number = 0;
    for (const std::string& path : found) {
        const std::string name = path.substr(path.rfind('/') + 1);
        // Files set aside by an earlier run keep their names and are only listed again.
        if (name.starts_with(_prefix + asideMark)) aside.push_back(path);
        else if (name.starts_with(_prefix)) try {
                // Each file has its own try, so one that can't be moved doesn't stop the rest.
                const std::string place = FreeAsidePath(number);
                _fileSystem->File().Move(path, place);
                aside.push_back(place);
            } catch (const engine::FileError& error) {
                engine::console.Error(engine::Format("{0} isn't read in this run: {1}", path, error.what()));
                _left.insert(path);
            }
    }
    return aside;
}

std::vector<std::string> BatchFiles::ReadLastLines(const std::string& path, std::size_t limit) const {
    std::vector<std::string> lines = _fileSystem->File().ReadAllLines(path);
    // Drops the oldest lines: of 5 lines with a limit of 3, the first 2 go.
    if (lines.size() > limit) lines.erase(lines.begin(), lines.end() - static_cast<std::ptrdiff_t>(limit));
    return lines;
}

void BatchFiles::Delete(const std::string& path) {
    if (!_fileSystem->File().Exists(path)) return;
    // A read-only mark could make the deletion fail.
    _fileSystem->File().SetAttributes(path, Core::Util::FileAttributes::Normal);
    _fileSystem->File().Delete(path);
}

void BatchFiles::Open(int batchId) {
    Close();
    // Set before the file is opened, so that after a failed opening DeleteCurrentBatch means this
    // batch and not the one before.
    _currentBatchId = batchId;
    _currentBatchEmpty = true;
    if (!_fileSystem->Directory().Exists(_directory)) _fileSystem->Directory().CreateDirectory(_directory);
    _stream = _fileSystem->FileStream(BatchPath(batchId), engine::FileMode::Create, engine::FileAccess::Write,
                                      engine::FileSharing::None);
}

void BatchFiles::Append(std::string line) {
    line += '\n';    // in the same write: a kill leaves whole lines
    _stream->Stream().Write(reinterpret_cast<const std::uint8_t*>(line.data()), line.size());
    // Hands the line to the system without waiting for the disk; Flush does that for the whole
    // batch.
    _stream->Flush(false);
    _currentBatchEmpty = false;
}

void BatchFiles::Flush() {
    if (_stream && !_currentBatchEmpty) _stream->Flush(true);
}

void BatchFiles::DeleteBatch(int batchId) {
    // The stream shares its file with nobody, so it must be closed before the deletion.
    if (batchId == _currentBatchId) Close();
    Delete(BatchPath(batchId));
}

void BatchFiles::CloseAndTidy() {
    // Has to be read before Close, after which IsOpen is false.
    const bool isEmpty = IsOpen() && _currentBatchEmpty;
    Flush();
    Close();
    if (!isEmpty) return;
    DeleteCurrentBatch();
    auto& directories = _fileSystem->Directory();
    if (directories.GetFiles(_directory).empty()) directories.Delete(_directory);
}

}    // namespace Vantor::Orvik::Services::Common
