#pragma once
#include <exception>
#include <string>
#include <vector>

#include "engine/async/task.h"
#include "engine/base/event.h"

namespace Tessaro {

enum class LabelState { NotAvailable = 0, Downloaded = 1, NotDownloaded = 2 };

struct UpdateCheckArgs {
    std::vector<std::string> Labels;    // that are being downloaded
};
struct DownloadCompleteArgs {
    std::string Label;
};
struct DownloadProgressArgs {
    std::string Label;
    float PercentComplete;    // 0 to 1
};
struct DownloadFailedArgs {
    std::string Label;
    std::exception_ptr OperationException;
};

// Fetches optional content by label. Main thread only.
struct IAssetLoadingService {
    virtual ~IAssetLoadingService() = default;
    engine::Event<> DownloadQueueComplete;    // after each start, whatever became of the labels
    engine::Event<const UpdateCheckArgs&> UpdateCheckCompleted;
    engine::Event<const DownloadCompleteArgs&> DownloadComplete;
    engine::Event<const DownloadFailedArgs&> DownloadFailed;
    engine::Event<const DownloadProgressArgs&> DownloadProgress;

    virtual void Add(const std::vector<std::string>& labels) = 0;
    virtual void StartDownload() = 0;
    virtual engine::Task<LabelState> CheckLabelState(std::string label) = 0;
    virtual engine::Task<> PrioritizeAsync(std::string label) = 0;    // it comes next
};

// For platforms without such content.
struct DummyAssetLoadingService : IAssetLoadingService {
    void Add(const std::vector<std::string>&) override {}
    void StartDownload() override { DownloadQueueComplete.Raise(); }
    engine::Task<LabelState> CheckLabelState(std::string) override {
        return engine::Task<LabelState>::From(LabelState::NotAvailable);
    }
    engine::Task<> PrioritizeAsync(std::string) override { return engine::Task<>::Done(); }
};

}    // namespace Tessaro
