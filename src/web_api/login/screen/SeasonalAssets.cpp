#include "web_api/login/screen/SeasonalAssets.h"

#include "engine/base/errors.h"
#include "shell/logging/Logger.h"
#include "shell/screens/ThemeModel.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

using Constants::AssetLoadingLabels::OptionalRemoteLabels;

SeasonalAssets::SeasonalAssets(IServiceLocator& locator)
    : _assetLoadingService(locator.Require<IAssetLoadingService>()), _themeModel(locator.Require<ThemeModel>()) {}

void SeasonalAssets::Fetch() {
    Stop();
    IAssetLoadingService& assets = *_assetLoadingService;
    assets.Add(std::vector<std::string>(OptionalRemoteLabels.begin(), OptionalRemoteLabels.end()));
    _subscriptions.Add(assets.UpdateCheckCompleted, [this](const UpdateCheckArgs& found) {
        if (!found.Labels.empty()) OnDownloadStarted.Raise();
    });
    _subscriptions.Add(assets.DownloadProgress, [this](const auto& progress) { NoteProgress(progress); });
    _subscriptions.Add(assets.DownloadFailed, [](const DownloadFailedArgs& failed) {
        Logger::Error("[AssetLoadingController] {0}-{1}", failed.Label,
                      engine::Describe(failed.OperationException).message);
    });
    _subscriptions.Add(assets.DownloadQueueComplete, [this] { engine::ReportIfFails(ApplyThemes()); });
    assets.StartDownload();
}

void SeasonalAssets::Stop() {
    EndTasks();
    _subscriptions.Clear();
}

void SeasonalAssets::NoteProgress(const DownloadProgressArgs& progress) {
    _fractions[progress.Label] = progress.PercentComplete;
    float sum = 0;
    for (const auto& [label, fraction] : _fractions) sum += fraction * 100;
    OnProgress.Raise(static_cast<int>(sum / static_cast<float>(_fractions.size())));
}

engine::Task<> SeasonalAssets::ApplyThemes() {
    _subscriptions.Clear();
    _fractions.clear();
    for (const char* label : OptionalRemoteLabels) {
        const engine::Task<LabelState> check = _assetLoadingService->CheckLabelState(label);
        const LabelState state = co_await check;
        if (state != LabelState::Downloaded) continue;
        Logger::Info("[AssetLoadingController] Active Theme : {0}", label);
        _themeModel->SetActiveTheme(ThemeTypeHelper::ToThemeType(label));
    }
    Logger::Info("[AssetLoadingController] Download Queue Complete");
    OnFinished.Raise();
}

}    // namespace Tessaro
