#pragma once
#include <map>

#include "shell/assets/IAssetLoadingService.h"

namespace Tessaro {

class AssetLoadingService : public IAssetLoadingService, public engine::TaskOwner {
public:
    static constexpr int MaxRetries = 3;    // of one label

    void Add(const std::vector<std::string>& labels) override;
    void StartDownload() override;    // a download under way also takes what was added since
    engine::Task<LabelState> CheckLabelState(std::string label) override;
    engine::Task<> PrioritizeAsync(std::string label) override;

    engine::Task<bool> IsCatalogUpdateAvailable();
    engine::Task<int> UpdateCatalogs();    // how many were updated

private:
    engine::Task<> DownloadAll();
    engine::Task<> DownloadNext();
    engine::Task<> DownloadInternalAsync(std::string label);
    bool IsQueued(const std::string& label) const;
    void Enqueue(const std::string& label, float priority);

    std::multimap<float, std::string> _downloadQueue;    // the lowest priority first
    std::map<std::string, int> _retries;
    bool _isDownloading = false;
};

}    // namespace Tessaro
