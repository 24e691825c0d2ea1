#include "shell/assets/AssetLoadingService.h"

#include "core_runtime/tasks/TaskUtil.h"
#include "engine/assets/remote_content.h"
#include "engine/frame.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

using engine::remoteContent;

void AssetLoadingService::Add(const std::vector<std::string>& labels) {
    for (const std::string& label : labels)
        if (!label.empty()) Enqueue(label, static_cast<float>(_downloadQueue.size()));
}

bool AssetLoadingService::IsQueued(const std::string& label) const {
    return std::any_of(_downloadQueue.begin(), _downloadQueue.end(),
                       [&](const auto& entry) { return entry.second == label; });
}

void AssetLoadingService::Enqueue(const std::string& label, float priority) {
    if (!IsQueued(label)) _downloadQueue.emplace(priority, label);
}

void AssetLoadingService::StartDownload() {
    if (!std::exchange(_isDownloading, true)) engine::ReportIfFails(DownloadAll());
}

engine::Task<> AssetLoadingService::DownloadAll() {
    try {
        co_await DownloadNext();
    } catch (const std::exception& error) {
        Logger::Error("[AssetLoadingService]::StartDownload exception {0}", error.what());
    }
    _isDownloading = false;
    Logger::Info("[AssetLoadingService]::StartDownload completed");
    DownloadQueueComplete.RaiseGuarded();
}

engine::Task<> AssetLoadingService::DownloadNext() {
    co_await remoteContent->Initialize();
    co_await UpdateCatalogs();
    for (bool isFirstRound = true; isFirstRound || !_downloadQueue.empty(); isFirstRound = false) {
        UpdateCheckArgs found;
        std::vector<engine::Task<>> downloads;
        while (!_downloadQueue.empty()) {
            const std::string label = _downloadQueue.extract(_downloadQueue.begin()).mapped();
            const LabelState state = co_await CheckLabelState(label);
            if (state != LabelState::NotDownloaded) continue;
            found.Labels.push_back(label);
            downloads.push_back(DownloadInternalAsync(label));
        }
        if (isFirstRound) UpdateCheckCompleted.RaiseGuarded(found);
        co_await Vantor::Core::Tasks::TaskUtil::WhenAll(downloads);    // those that failed are in the queue again
    }
}

engine::Task<bool> AssetLoadingService::IsCatalogUpdateAvailable() {
    const auto catalogues = co_await remoteContent->FindUpdates();
    for (const std::string& id : catalogues) Logger::Info("[AssetLoadingService]::Available Optional {0}", id);
    co_return !catalogues.empty();
}

engine::Task<int> AssetLoadingService::UpdateCatalogs() {
    const auto catalogues = co_await remoteContent->FindUpdates();
    if (catalogues.empty()) {
        Logger::Info("[AssetLoadingService]::Already up to date");
        co_return 0;
    }
    Logger::Info("[AssetLoadingService]::Update Catalog Result");
    const auto updated = co_await remoteContent->Update(catalogues);
    co_return static_cast<int>(updated.size());
}

engine::Task<LabelState> AssetLoadingService::CheckLabelState(std::string label) {
    try {
        const std::int64_t size = co_await remoteContent->SizeToDownload(label);
        co_return size == 0 ? LabelState::Downloaded : LabelState::NotDownloaded;
    } catch (const std::exception& error) {
        Logger::Info("[AssetLoadingService]::CheckLabelState exception {0}: {1}", label, error.what());
    }
    co_return LabelState::NotAvailable;
}

engine::Task<> AssetLoadingService::DownloadInternalAsync(std::string label) {
    Logger::Info("[AssetLoadingService]::DownloadInternalAsync Label: {0}", label);
    const auto download = remoteContent->StartDownload(label);
    while (!download->end.IsDone()) {
        const DownloadProgressArgs progress{label, download->fraction};
        DownloadProgress.RaiseGuarded(progress);
        const auto pause = engine::TimeSpan::FromSeconds(1.0 / std::clamp(engine::frameRate.target, 10, 100));
        co_await Vantor::Core::Tasks::TaskUtil::Delay(pause);
    }
    const std::exception_ptr error = download->end.Error();    // read, so that a retry leaves no report behind
    if (download->end.IsCompleted()) {
        Logger::Info("[AssetLoadingService]::DownloadInternalAsync Successfully downloaded: {0}", label);
        const DownloadCompleteArgs complete{label};
        DownloadComplete.RaiseGuarded(complete);
    } else if (int& retries = _retries[label]; retries < MaxRetries) {
        Logger::Warn("[AssetLoadingService]::DownloadInternalAsync Retrying: {0}, status:Failed", label);
        ++retries;
        Enqueue(label, 0);
    } else {
        const DownloadFailedArgs failed{label, error};
        DownloadFailed.RaiseGuarded(failed);
    }
}

engine::Task<> AssetLoadingService::PrioritizeAsync(std::string label) {
    if (label.empty()) co_return;
    const LabelState state = co_await CheckLabelState(label);
    if (state != LabelState::NotDownloaded || !IsQueued(label)) co_return;
    std::erase_if(_downloadQueue, [&](const auto& entry) { return entry.second == label; });
    Enqueue(label, 0);
}

}    // namespace Tessaro
