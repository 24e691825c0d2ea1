/*
 * Builds the file and preferences storages by filling in the setup of the general job storages,
 * each with its own TrackJobSerializer. The two priority storages put a directory of their own
 * below the given path, then go through the FileTrackStorage constructor with the batcher settings
 * of their priority. The directory, file and key names decide where stored events are found again,
 * so renaming one leaves earlier events behind.
 */
#include "tracking/storage/TrackStorages.h"

#include <filesystem>

namespace Vantor::Orvik::Services::Track {

namespace {

// Works on its own copy of the setup. A path of "data" becomes "data/trackCallsNormal" or
// "data/trackCallsHigh", which keeps the two queues from sharing files.
FileTrackStorageSetup InDirectory(FileTrackStorageSetup setup, const char* directory) {
    setup.Path = std::filesystem::path(setup.Path) / directory;
    return setup;
}

}    // namespace

FileTrackStorage::FileTrackStorage(const FileTrackStorageSetup& setup,
                                   std::shared_ptr<const Core::Util::BatcherSettings> batcherSettings)
    : FileJobStorage({.MainThreadDispatcher = setup.MainThreadDispatcher,
                      .JobPath = "trackCalls",
                      .Path = setup.Path,
                      .FileName = "TrackCalls",
                      .BatcherSettings = std::move(batcherSettings),
                      .IoDispatcher = setup.IoDispatcher,
                      .FileSystem = setup.FileSystem},
                     std::make_shared<TrackJobSerializer>(setup.TrackCallFactory)) {}

NormalPriorityFileTrackStorage::NormalPriorityFileTrackStorage(FileTrackStorageSetup setup,
                                                               const BatchedTrackSettings& settings)
    : FileTrackStorage(InDirectory(std::move(setup), "trackCallsNormal"), settings.NormalPrioritySettings()) {}

HighPriorityFileTrackStorage::HighPriorityFileTrackStorage(FileTrackStorageSetup setup,
                                                           const BatchedTrackSettings& settings)
    : FileTrackStorage(InDirectory(std::move(setup), "trackCallsHigh"), settings.HighPrioritySettings()) {}

// A prefix of "a-" gives "a-PreferencesTrackStorage-". Two storages on the same preferences need
// different prefixes, or they would use the same names.
PreferencesTrackStorage::PreferencesTrackStorage(std::shared_ptr<Core::Util::PreferencesBase> prefs,
                                                 std::shared_ptr<const TrackCallFactoryBase> trackCallFactory,
                                                 const std::string& storagePrefix,
                                                 std::shared_ptr<const Core::Util::BatcherSettings> batcherSettings)
    : PreferencesJobStorage(std::move(prefs), std::move(batcherSettings), storagePrefix + "PreferencesTrackStorage-",
                            std::make_shared<TrackJobSerializer>(std::move(trackCallFactory))) {}

}    // namespace Vantor::Orvik::Services::Track
