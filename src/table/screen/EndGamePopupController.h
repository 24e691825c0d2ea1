#pragma once
#include "engine/motion/tween.h"
#include "shell/audio/IAudioController.h"
#include "shell/utils/Constants.h"
#include "table/screen/BetweenGamesPopup.h"
#include "table/screen/IEndGamePopup.h"

namespace Tessaro {

struct IFacebookService;
struct IRequestService;
struct ITimingManager;
struct WinnerData;

// Who won and how much, until the next game begins.
class EndGamePopupController : public BetweenGamesPopup, public IEndGamePopupListener {
public:
    EndGamePopupController(IServiceLocator& locator, IContext* context);
    int GetPriority() const override { return Constants::AutoViewPriority::EndGame; }
    std::optional<NextGame> GetNextGame() const override;
    void OnClickNewGame() override;
    void OnClickLeaveTable() override { LeaveTable(); }
    bool ClosePanel() override;

protected:
    void OnRequestDisplaySucceed() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override;
    void OnViewShown() override {}

private:
    using Players = std::vector<TablePlayerPtr>;
    void Fill();
    void TrackResult(const WinnerData& data);
    void ShowWinners(const Players& players, std::int64_t gamePot);
    void PlayEndSound(const Players& winners);
    bool AmIAmong(const Players& players) const;

    engine::Ref<IEndGamePopupView> _view;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<IAudioController> _audioController;
    const std::shared_ptr<ITimingManager> _timingManager;
    AudioClipType _audioClipType = AudioClipType::Lost;
    engine::DelayedCall _timingDisposable;
};

}    // namespace Tessaro
