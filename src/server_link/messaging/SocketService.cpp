#include "server_link/messaging/SocketService.h"

#include <algorithm>

#include "core_runtime/results/Preconditions.h"
#include "engine/base/text.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/messaging/ResponseFactory.h"
#include "server_link/messaging/ServerCommands.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

using engine::Task;

SocketService::SocketService(std::unique_ptr<TessaroTransportClient> transportClient,
                             IApplicationEventHandler& applicationEventHandler)
    : _transportClient(std::move(transportClient))
    , _onConnected(_transportClient->Connected.Subscribe([this] { OnConnected(); }))
    , _onDisconnected(_transportClient->Disconnected.Subscribe([this](const auto&) { OnDisconnected(); }))
    , _onConnectionFailed(_transportClient->ConnectionFailed.Subscribe([this] {
        Logger::Info("Socket connection  failed!");
        if (const auto remoteLayer = _remoteLayer.lock()) remoteLayer->OnServiceConnectionFailed();
    }))
    , _onMessageReceived(
          _transportClient->MessageReceived.Subscribe([this](const auto& args) { OnMessageReceived(args.Message); }))
    , _onPingSent(_transportClient->PingSent.Subscribe([this](engine::TimeSpan time) {
        if (const auto remoteLayer = _remoteLayer.lock()) remoteLayer->OnPingSent(time);
    }))
    , _onPause(applicationEventHandler.ApplicationPause.Subscribe(
          [this](bool paused) { _transportClient->OnPauseChanged(paused); })) {}

Task<bool> SocketService::Connect(const GameServer& gameServers) {
    if (_connectionTask) return _connectionTask->Task();
    if (!Vantor::Core::ErrorHandling::Preconditions::False(
            _transportClient->IsConnected(), "TransportClient already connected. {0}:\"{1}\"", "Method", "Connect"))
        return Task<bool>::From(false);
    AvailableServers servers;
    for (const std::string& host : gameServers.Host)
        for (const int port : gameServers.Port) servers.Add(host, port, "http", "");
    for (const ServerAddress& silent : _silentServers) servers.PutLast(silent);
    _transportClient->SetAvailableServers(std::move(servers));
    _connectionTask.emplace();
    const auto task = _connectionTask->Task();
    ConnectToNextServer();
    return task;
}

void SocketService::ConnectToNextServer() {
    Logger::Info("Connecting to Socket...");
    if (!_transportClient->Connect()) _serverMissing = {0, [this] { EndConnection(); }};
}

void SocketService::OnConnected() {
    Logger::Info("Socket connection established");
    _connectionRetryCount = 0;
    _connectionTask.reset();
    _unheardServer = *_transportClient->Server();
    if (const auto remoteLayer = _remoteLayer.lock()) remoteLayer->OnServiceConnected();
}

void SocketService::OnDisconnected() {
    Logger::Info("Socket connection  disconnected {0}", _connectionRetryCount);
    if (_connectionTask && _connectionRetryCount++ < MaxRetryCount) return ConnectToNextServer();
    if (const auto silent = std::exchange(_unheardServer, {})) NoteSilence(*silent);
    EndConnection();
}

// A server that hangs may go on taking lines. The next sign-ins try the others first, and later it gets another chance.
void SocketService::NoteSilence(const ServerAddress& server) {
    constexpr double secondsToRecover = 600;
    Logger::Info("The game server {0}:{1} took the line and said nothing", server.Host, server.Port);
    std::erase(_silentServers, server);
    _silentServers.push_back(server);
    _silenceForgotten = {secondsToRecover, [this] { _silentServers.clear(); }};
}

void SocketService::EndConnection() {
    _connectionRetryCount = 0;
    if (const auto ended = std::exchange(_connectionTask, {})) ended->SetResult(false);
    if (const auto remoteLayer = _remoteLayer.lock()) remoteLayer->OnServiceDisconnected();
}

void SocketService::Disconnect() { _transportClient->Disconnect(); }

void SocketService::ForceReconnect() {
    if (_transportClient->TransportState() != ConnectionState::Disconnected) _transportClient->ForceReconnect();
}

// Keeps out of the log what signs the player in.
static std::string WithoutSecrets(std::string request) {
    for (const std::string_view member : {"\"secret\":\"", "\"deviceId\":\""}) {
        std::size_t start = request.find(member);
        if (start == request.npos) continue;
        std::size_t end = start += member.size();
        while (end < request.size() && request[end] != '"') end += request[end] == '\\' ? 2 : 1;
        request.replace(start, end - start, "***");
    }
    return request;
}

void SocketService::Send(const IRequest& request) {
    if (!_transportClient->IsConnected()) return;
    const std::string message = request.ToString();
    Logger::Info(">>> {0}", WithoutSecrets(message));
    _transportClient->SendRequest(message);
}

void SocketService::AddResponseFactory(IResponseFactory& factory) { _responseFactories.push_back(&factory); }
void SocketService::RemoveResponseFactory(IResponseFactory& factory) { std::erase(_responseFactories, &factory); }

// The list of tables comes every two seconds: whole, it would soon push all else out of the log.
static std::string ForLog(const std::string& message, int commandId) {
    constexpr std::size_t length = 200;
    if (message.size() <= length || commandId != ServerCommands::TableList) return message;
    return engine::RepairUtf8(std::string_view(message).substr(0, length)) + "...";
}

void SocketService::OnMessageReceived(const std::string& message) {
    if (message.empty()) return Logger::Error("Invalid message received");
    const int number = ResponseFactory::GetCommandId(message);
    // Answered pings would push all else out of a crash note.
    if (number != ServerCommands::Ping) {
        Logger::Info("<<< {0}", ForLog(message, number));
        _unheardServer.reset();
    }
    bool isRead = false;
    for (IResponseFactory* factory : std::vector(_responseFactories)) {
        // A message may end a context, and its factory.
        if (std::ranges::find(_responseFactories, factory) == _responseFactories.end()) continue;
        int commandId = 0;
        std::shared_ptr<IResponseCommand> command;
        if (!factory->TryGenerateResponseCommand(message, commandId, command)) continue;
        isRead = true;
        if (const auto remoteLayer = _remoteLayer.lock()) remoteLayer->OnResponseReceived(command, commandId, message);
    }
    if (!isRead) Logger::Info("Nobody reads message {0} here", number);
}

}    // namespace Tessaro
