#include "server_link/messaging/NetworkUILocker.h"

#include <algorithm>
#include <map>

#include "server_link/messaging/ServerCommands.h"
#include "shell/events/ITimingManager.h"

namespace Tessaro {

// The requests that lock the screen, each with the answers that unlock it.
static const std::map<int, std::vector<int>> RequestResponseSync = {
    {ServerCommands::JoinRoom, {ServerCommands::TableList}},
    {ServerCommands::QuickPlay, {ServerCommands::JoinTable, ServerCommands::CreateTable}},
    {ServerCommands::CreateTable, {ServerCommands::JoinTable}},
    {ServerCommands::JoinTable, {ServerCommands::JoinTable}},
    {ServerCommands::LeaveRoom, {ServerCommands::LeaveRoom}},
    {ServerCommands::WeeklyLeaderboard, {ServerCommands::WeeklyLeaderboard}},
    {ServerCommands::TournamentJoin, {ServerCommands::TournamentJoin}},
};

NetworkUILocker::NetworkUILocker(IServiceLocator& serviceLocator)
    : _serviceLocator(serviceLocator), _timingManager(serviceLocator.Require<ITimingManager>()) {}

void NetworkUILocker::SetRequest(int requestCommand) {
    const auto sync = RequestResponseSync.find(requestCommand);
    if (_awaitingRequest || sync == RequestResponseSync.end()) return;
    const auto loading = _serviceLocator.Get<ILoadingController>();    // none in a client without a screen
    _awaitingRequest.emplace(AwaitingRequest{requestCommand, sync->second, loading ? loading->Hold() : nullptr});
    _timeout = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(10), [this] { Unlock(); });
}

void NetworkUILocker::SetResponse(int responseCommand) {
    if (_awaitingRequest && std::ranges::count(_awaitingRequest->Responses, responseCommand) > 0) Unlock();
}

void NetworkUILocker::SetError(int responseCommand) {
    if (_awaitingRequest && _awaitingRequest->Request == responseCommand) Unlock();
}

void NetworkUILocker::Unlock() {
    _awaitingRequest.reset();
    _timeout.Cancel();
}

// The loading overlay must not cover the notice that offers to reconnect.
void NetworkUILocker::OnDisconnected() {
    Unlock();
    if (const auto loading = _serviceLocator.Get<ILoadingController>()) loading->Clear();
}

}    // namespace Tessaro
