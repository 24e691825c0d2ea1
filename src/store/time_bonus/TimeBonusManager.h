#pragma once
#include <memory>

#include "server_link/messaging/IRemoteLayer.h"
#include "shell/locator/IServiceLocator.h"
#include "store/time_bonus/ITimeBonusManager.h"

namespace Tessaro {

class ActiveGameModel;
class TimeBonusController;
class TimeBonusModel;
class TournamentLobbyModel;
struct IRequestService;
struct ITimerManager;
struct TimeData;

// Counts the chest's time down while the player plays, from table to table. The server has the last word: it tells
// the stage with every join, and credits the chips.
class TimeBonusManager : public ITimeBonusManager, public IClearable, public engine::TaskOwner {
public:
    explicit TimeBonusManager(IServiceLocator& locator);    // registers the model
    ~TimeBonusManager() override;
    static std::shared_ptr<TimeBonusModel> MakeModel();    // with all stages, before the first

    engine::Task<> CreateTimeBonus(IContext* context, engine::Vec3 endPosition,
                                   std::function<void()> onFinish) override;
    void DestroyView() override;
    void OnClick() override;
    void SetParticleTargetPosition(engine::Vec3 position) override;
    void Clear() override;

private:
    void OnJoinTable();
    void OnGameStart();
    void OnClaimed(std::int64_t amount);
    void ShowChest();

    void Start();
    void Stop();
    void Pause();
    void Resume();
    void OnTick(std::int64_t remaining);
    void OnFinished();
    void LogState(const char* operation) const;

    const std::shared_ptr<IServiceLocator> _serviceLocator;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<ITimerManager> _timerManager;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<TournamentLobbyModel> _tournamentLobbyModel;
    const std::shared_ptr<TimeBonusModel> _model = MakeModel();
    std::shared_ptr<TimeBonusController> _controller;    // none without a table
    bool _isAlreadyStarted = false;                      // a countdown was started and not stopped; it may have run out
    std::weak_ptr<TimeData> _countdown;                  // gone once the timer manager is done with it
    int _countedStage = 0;
    IRemoteLayer::ConnectionStateSubscription _onConnectionState;
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
