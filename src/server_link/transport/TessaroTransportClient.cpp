#include "server_link/transport/TessaroTransportClient.h"

#include <algorithm>
#include <cmath>

#include "core_runtime/results/Preconditions.h"
#include "engine/base/clock.h"
#include "server_link/transport/TransportTcp.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

using engine::TimeSpan;

static TimeSpan Now() { return engine::clock.RealSpan(); }

TessaroTransportClient::TessaroTransportClient(Vantor::Core::Util::ThreadDispatcherBase& threadDispatcher,
                                               const TransportSettings& settings, std::string pingRequest,
                                               const std::shared_ptr<ISumoLogicService>& sumoLogicService)
    : TransportClientBase(
          settings, std::make_unique<TransportTcp>(settings.TransportBufferSize,
                                                   std::make_shared<Net::TcpTransportFactory>(), sumoLogicService))
    , _pingRequestString(std::move(pingRequest))
    , _serverParser(settings.TransportBufferSize, Constants::EncryptionKey())
    , _heartBeat(threadDispatcher.GenerateHeartBeat())
    , _onHeartBeat(_heartBeat->HeartBeat.Subscribe([this] { CheckMonitorTime(_heartBeatData, Now()); })) {}

// The watch for silence begins here, so that it also ends an attempt that nobody answers.
bool TessaroTransportClient::Connect() {
    _heartBeatData.Monitor = true;
    _heartBeatData.ReconnectWanted = _heartBeatData.DisconnectionWanted = _heartBeatData.ForceDisconnectWanted = false;
    _heartBeatData.IsSilenceAllowed = _heartBeatData.WasAway = false;
    _heartBeatData.SilenceForgivenUntil = Now();
    _heartBeatData.UnansweredPings = 0;
    return TransportClientBase::Connect();
}

void TessaroTransportClient::Disconnect() {
    _heartBeatData.DisconnectionWanted = true;
    _heartBeatData.Monitor = false;
    TransportClientBase::Disconnect();
}

void TessaroTransportClient::SendRequest(const std::string& message) {
    using namespace Vantor::Core::ErrorHandling;
    if (!Preconditions::NotNullOrEmpty(message, "Object:\"{0}\" in method:\"{1}\"", "Method", "SendRequest")) return;
    TransportClientBase::SendRequest(_serverParser.EncodeData(message)).DiscardErrors();
}

void TessaroTransportClient::ForceReconnect() {
    if (!IsDisposed()) _heartBeatData.ForceDisconnectWanted = true;
}

bool TessaroTransportClient::IsServerHeard() const {
    return IsConnected() && Now() - _heartBeatData.LastMessageReceived < Settings().ServiceTimeout;
}

// A minimised window's frames go on, and so do its pings: the server would hang up without them.
void TessaroTransportClient::OnPauseChanged(bool paused) {
    if (IsDisposed()) return;
    Logger::Info(paused ? "[GameTransportClient]::OnPauseChanged Heartbeat paused."
                        : "[GameTransportClient]::OnPauseChanged Heartbeat resumed.");
    if (TransportState() == ConnectionState::Disconnected) PauseHeartBeat();
    else if (paused) _heartBeatData.IsSilenceAllowed = true;
    else ResumeHeartBeat();
}

// A suspended machine sends no pings, so its silence is forgiven; that after unanswered pings was real, and counts.
void TessaroTransportClient::ResumeHeartBeat() {
    _heartBeatData.SilenceForgivenUntil = Now() - Settings().PingInterval * _heartBeatData.UnansweredPings;
    _heartBeatData.Monitor = _heartBeatData.WasAway = true;
    _heartBeatData.IsSilenceAllowed = false;
}

void TessaroTransportClient::OnStateChangedConnected() {
    _serverParser.ClearBuffer();
    _heartBeatData.LastPingSent = Now();
    _heartBeatData.ReconnectionAttempts = 0;
    Connected.Raise();
}

void TessaroTransportClient::OnStateChangedDisconnected() {
    HeartBeatData& data = _heartBeatData;
    DisconnectReason reason = DisconnectReason::Manual;
    if (!data.DisconnectionWanted && data.ReconnectionAttempts >= Settings().MaxReconnectionAttempts) {
        Logger::Info("Cannot establish connection with server in {0} attempts.", data.ReconnectionAttempts);
        data.Monitor = false;
        reason = DisconnectReason::MaxReconnectionAttempts;
    } else if (!data.DisconnectionWanted) {
        data.ReconnectWanted = true;
        data.NextReconnectionTime = Now() + ReconnectionDelay();
        reason = data.ReconnectionAttempts == 0 ? DisconnectReason::ServerClose : DisconnectReason::ConnectingTimeout;
    }
    Disconnected.Raise({reason});
}

TimeSpan TessaroTransportClient::ReconnectionDelay() const {
    const int attempts = _heartBeatData.ReconnectionAttempts;
    const TimeSpan interval = Settings().ReconnectionInterval;
    if (attempts == 0) return TimeSpan::Zero();
    switch (Settings().ReconnectionStrategy) {
        case ReconnectionStrategy::Arithmetic: return interval * attempts;
        case ReconnectionStrategy::Exponential: return interval * std::exp2(attempts - 1);
        default: return interval;
    }
}

void TessaroTransportClient::OnMessageReceived(const MessageEventArgs& args) {
    _heartBeatData.LastMessageReceived = Now();
    _heartBeatData.UnansweredPings = 0;
    for (const std::string& message : _serverParser.ParseData(args.Bytes)) MessageReceived.RaiseGuarded({message});
    if (!_serverParser.IsOverfull()) return;
    Logger::Error("[TessaroTransportClient]::OnMessageReceived A frame without an end. Disconnecting");
    Transport->Disconnect();
}

NetworkStatusResult TessaroTransportClient::CheckMonitorTime(HeartBeatData& data, TimeSpan now) {
    using enum NetworkStatusResult;
    const bool isLate = now - std::exchange(data.LastHeartBeat, now) >= Settings().PingTimeout;
    if (!data.Monitor && !data.ReconnectWanted) return Ok;
    if (isLate && !data.IsSilenceAllowed) ResumeHeartBeat();    // nobody announces that a laptop's lid is closed
    if (data.WasAway && IsConnected() && !Transport->IsOpen()) data.ForceDisconnectWanted = true;
    NetworkStatusResult result = Ok;
    if (data.ReconnectWanted) {
        result = ReconnectWanted;
        if (now >= data.NextReconnectionTime) {
            ++data.ReconnectionAttempts;
            Connect();
            result = Reconnecting;
        }
    }
    const TimeSpan silence = now - std::max(data.LastMessageReceived, data.SilenceForgivenUntil);
    // Also at once after a pause: a server that hung up meanwhile may have said so in vain, and says it again.
    if (TransportState() == ConnectionState::Connected && now - data.LastMessageReceived >= Settings().PingTimeout &&
        now - data.LastPingSent >= Settings().PingInterval) {
        data.LastPingSent = now;
        SendPing();
    }
    if (data.IsSilenceAllowed || (silence < Settings().ServiceTimeout && !data.ForceDisconnectWanted)) return result;
    if (!std::exchange(data.ForceDisconnectWanted, false))
        Logger::Info(
            "[TessaroTransportClient]::CheckMonitorTime The game server has been silent for {0} s. Disconnecting",
            static_cast<int>(silence.TotalSeconds()));
    data.Monitor = false;
    Transport->Disconnect();    // a listener may begin the next connection
    return ForceDisconnect;
}

void TessaroTransportClient::SendPing() {
    SendRequest(_pingRequestString);
    ++_heartBeatData.UnansweredPings;
    PingSent.Raise(_heartBeatData.LastPingSent);
}

void TessaroTransportClient::CleanUp() {
    _onHeartBeat.Cancel();
    _heartBeatData.Monitor = false;
}

}    // namespace Tessaro
