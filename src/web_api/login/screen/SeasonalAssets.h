#pragma once
#include <map>
#include <memory>

#include "shell/assets/IAssetLoadingService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class ThemeModel;

// The login screen's asset step: fetches the seasons' pictures, and switches on the theme whose pictures are there.
class SeasonalAssets : public engine::TaskOwner {
public:
    explicit SeasonalAssets(IServiceLocator& locator);

    void Fetch();    // starts anew if it is already running
    void Stop();

    engine::Event<> OnDownloadStarted;
    engine::Event<int> OnProgress;    // per cent, over all labels
    engine::Event<> OnFinished;       // once for each Fetch, also after failed downloads

private:
    void NoteProgress(const DownloadProgressArgs& progress);
    engine::Task<> ApplyThemes();

    const std::shared_ptr<IAssetLoadingService> _assetLoadingService;
    const std::shared_ptr<ThemeModel> _themeModel;
    std::map<std::string, float> _fractions;    // by label
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
