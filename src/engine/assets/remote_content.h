#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/async/task.h"

namespace engine {

// A download under way. Releasing it doesn't stop it.
struct Download {
    float fraction = 0;    // 0 to 1
    Task<> end = Task<>::Done();
};

// Content that a client may have to download first, by label. Main thread only; all answers come later. So far
// everything comes with the program: each label of the catalogue is there, others are unknown.
class RemoteContent {
public:
    virtual ~RemoteContent() = default;
    // Fails when the catalogue is broken.
    virtual Task<> Initialize();
    // Ids of catalogues with a newer version.
    virtual Task<std::vector<std::string>> FindUpdates();
    virtual Task<std::vector<std::string>> Update(std::vector<std::string> catalogues);    // those that were updated
    virtual Task<std::int64_t> SizeToDownload(std::string label);    // bytes; 0 when it is all here
    virtual std::shared_ptr<const Download> StartDownload(std::string label);
};

inline std::shared_ptr<RemoteContent> remoteContent = std::make_shared<RemoteContent>();

}    // namespace engine
