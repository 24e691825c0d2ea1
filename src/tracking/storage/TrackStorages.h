/*
 * Offers places to keep queued track events, in files or in preferences. Each storage joins a
 * general job storage with IBatchedTrackStorage, which passes loaded jobs on as track events, so
 * code such as StoredTrackEvents can work with either kind.
 */
#pragma once
#include "sdk_services/jobstorage/FileJobStorage.h"
#include "sdk_services/jobstorage/PreferencesJobStorage.h"
#include "tracking/model/BatchedTrackSettings.h"
#include "tracking/storage/IBatchedTrackStorage.h"
#include "tracking/storage/TrackJobSerializer.h"

namespace Vantor::Orvik::Services::Track {

// One setup can serve both priority storages: they take it by value and change the path in their
// copy, while the objects behind its pointers are shared.
struct FileTrackStorageSetup {
    std::shared_ptr<Core::Util::ThreadDispatcherBase> MainThreadDispatcher;
    std::shared_ptr<const TrackCallFactoryBase> TrackCallFactory;
    std::string Path;
    std::shared_ptr<Core::Util::SingleThreadDispatcher> IoDispatcher{};    // its own unless given
    std::shared_ptr<Core::Util::IFileSystem> FileSystem{};                 // the system's unless given
};

// Keeps its batches as "trackCalls/TrackCalls0.txt" and so on, below the path.
class FileTrackStorage : public Common::FileJobStorage<TrackJob>, public IBatchedTrackStorage {
public:
    FileTrackStorage(const FileTrackStorageSetup& setup,
                     std::shared_ptr<const Core::Util::BatcherSettings> batcherSettings);
};

class NormalPriorityFileTrackStorage : public FileTrackStorage {
public:
    NormalPriorityFileTrackStorage(FileTrackStorageSetup setup, const BatchedTrackSettings& settings);
};

class HighPriorityFileTrackStorage : public FileTrackStorage {
public:
    HighPriorityFileTrackStorage(FileTrackStorageSetup setup, const BatchedTrackSettings& settings);
};

// The job storage base is constructed before IBatchedTrackStorage subscribes to OnJobLoaded, so a
// job announced during that construction would not be passed on.
class PreferencesTrackStorage : public Common::PreferencesJobStorage<TrackJob>, public IBatchedTrackStorage {
public:
    PreferencesTrackStorage(std::shared_ptr<Core::Util::PreferencesBase> prefs,
                            std::shared_ptr<const TrackCallFactoryBase> trackCallFactory,
                            const std::string& storagePrefix,
                            std::shared_ptr<const Core::Util::BatcherSettings> batcherSettings);
};

}    // namespace Vantor::Orvik::Services::Track
