#include "server_link/messaging/NetworkUILocker.h"

#include <algorithm>
#include <map>

#include "server_link/messaging/ServerCommands.h"
#include "shell/events/ITimingManager.h"
#include "shell/screens/ILoadingController.h"

namespace Tessaro {

// What ends the lock of a request. Others don't lock.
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
    _awaitingRequest.emplace(AwaitingRequest{requestCommand, sync->second});
    ShowLoading(true);
    _timeout = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(10), [this] { OnDisconnected(); });
}

void NetworkUILocker::SetResponse(int responseCommand) {
    if (_awaitingRequest && std::ranges::count(_awaitingRequest->Responses, responseCommand) > 0) OnDisconnected();
}

void NetworkUILocker::SetError(int responseCommand) {
    if (_awaitingRequest && _awaitingRequest->Request == responseCommand) OnDisconnected();
}

void NetworkUILocker::OnDisconnected() {
    _awaitingRequest.reset();
    _timeout.Cancel();
    ShowLoading(false);
}

void NetworkUILocker::ShowLoading(bool isShown) const {
    const auto loading = _serviceLocator.Get<ILoadingController>();
    if (!loading) return;    // a client without a screen
    if (isShown) loading->Show();
    else loading->Hide();
}

}    // namespace Tessaro
