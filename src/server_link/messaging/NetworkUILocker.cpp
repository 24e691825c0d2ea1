#include "server_link/messaging/NetworkUILocker.h"

#include <algorithm>
#include <map>

#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "shell/events/ITimingManager.h"
#include "shell/logging/Logger.h"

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
    {ServerCommands::ReturnToRoom, {ServerCommands::ReturnToRoom}},
};

NetworkUILocker::NetworkUILocker(IServiceLocator& serviceLocator)
    : _serviceLocator(serviceLocator), _timingManager(serviceLocator.Require<ITimingManager>()) {}

void NetworkUILocker::SetRequest(int requestCommand) {
    const auto sync = RequestResponseSync.find(requestCommand);
    if (_awaitingRequest || sync == RequestResponseSync.end()) return;
    if (requestCommand == ServerCommands::ReturnToRoom && !IsAtTable()) return;    // home only gives back a seat
    const auto loading = _serviceLocator.Get<ILoadingController>();                // none in a client without a screen
    _awaitingRequest.emplace(AwaitingRequest{requestCommand, sync->second, loading ? loading->Hold() : nullptr});
    _timeout = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(10), [this] { OnTimeout(); });
}

bool NetworkUILocker::IsAtTable() const {
    return _serviceLocator.Require<UserModel>()->CurrentContext == ContextType::Game;
}

// Only the server's answer leads away from a table. Without it the notice of a lost line does.
void NetworkUILocker::OnTimeout() {
    const bool isLeavingTable = _awaitingRequest->Request == ServerCommands::ReturnToRoom && IsAtTable();
    Unlock();
    if (!isLeavingTable) return;
    Logger::Info("The game server doesn't let the player leave the table. Disconnecting");
    _serviceLocator.Require<IRemoteLayer>()->Disconnect(false);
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
