/*
 * Keeps the tournament's remaining time as text, to be read at will or received through events
 * while the count runs.
 */
#pragma once
#include <cstdint>
#include <memory>

#include "server_link/messaging/IRemoteLayer.h"
#include "shell/locator/IServiceLocator.h"
#include "social/tournament/ITournamentTimeManager.h"

namespace Tessaro {

struct ITimerManager;
struct TournamentInfoModel;

// The count stops with the connection: the next sign-in tells the time anew.
class TournamentTimeManager : public ITournamentTimeManager {
public:
    explicit TournamentTimeManager(IServiceLocator& locator);
    ~TournamentTimeManager() override;

    // Empty until the timer first calls back; after a stop it keeps the last text.
    const std::string& FormattedDate() const override { return _formattedDate; }
    void Initialize(bool isNotification) override;
    void Finish() override;

private:
    void OnTick(std::int64_t seconds);
    void StopCounting();

    const std::shared_ptr<ITimerManager> _timerManager;
    const std::shared_ptr<TournamentInfoModel> _tournamentInfoModel;
    std::string _formattedDate;
    // Declared last, so it is set up after _timerManager and destroyed before it: its callback
    // kills the timer through that pointer.
    IRemoteLayer::ConnectionStateSubscription _onConnectionState;
};

}    // namespace Tessaro
