#pragma once
#include "core_runtime/dispatch/ThreadDispatcherBase.h"
#include "server_link/transport/ServerParser.h"
#include "server_link/transport/TransportClientBase.h"

namespace Tessaro {

struct ISumoLogicService;

struct TessaroMessageEventArgs {
    std::string Message;
};

// Real time since the start: no change of the date moves it.
struct HeartBeatData {
    engine::TimeSpan LastMessageReceived;     // when the server last spoke
    engine::TimeSpan SilenceForgivenUntil;    // when connecting began, or the application came back
    bool WasAway = false;                     // since connecting began: the server may have hung up meanwhile
    engine::TimeSpan LastHeartBeat;
    int UnansweredPings = 0;                  // since the server last spoke
    engine::TimeSpan LastPingSent;            // or when the connection was made
    bool Monitor = false;                     // pings, and watches for silence
    bool IsSilenceAllowed = false;            // in the background it pings, but ignores silence
    int ReconnectionAttempts = 0;             // automatic ones, since the last connection
    bool DisconnectionWanted = false;         // by the owner
    bool ForceDisconnectWanted = false;       // at the next heartbeat
    bool ReconnectWanted = false;             // it will reconnect by itself
    engine::TimeSpan NextReconnectionTime;    // when it will do so
};

enum class NetworkStatusResult { None = 0, Ok = 1, ReconnectWanted = 2, Reconnecting = 3, ForceDisconnect = 4 };

// Messages to and from the game server. Pings when the line is quiet, and ends it when it stays so.
class TessaroTransportClient : public TransportClientBase {
public:
    // sumoLogicService hears of errors, and may be null.
    TessaroTransportClient(Vantor::Core::Util::ThreadDispatcherBase& threadDispatcher,
                           const TransportSettings& settings, std::string pingRequest,
                           const std::shared_ptr<ISumoLogicService>& sumoLogicService);

    engine::Event<const TessaroMessageEventArgs&> MessageReceived;
    engine::Event<engine::TimeSpan> PingSent;    // when, in real time since the start

    bool Connect() override;
    void Disconnect() override;
    void SendRequest(const std::string& message);
    void ForceReconnect();         // only ends the connection; the user of this class connects again
    bool IsServerHeard() const;    // it has spoken within the last ServiceTimeout
    void OnPauseChanged(bool paused);
    void PauseHeartBeat() { _heartBeatData.Monitor = false; }
    void ResumeHeartBeat();

private:
    void OnStateChangedConnected() override;
    void OnStateChangedDisconnected() override;
    void OnMessageReceived(const MessageEventArgs& args) override;
    void CleanUp() override;
    engine::TimeSpan ReconnectionDelay() const;
    NetworkStatusResult CheckMonitorTime(HeartBeatData& data, engine::TimeSpan now);
    void SendPing();

    const std::string _pingRequestString;
    EncryptedParser _serverParser;
    HeartBeatData _heartBeatData;
    const std::shared_ptr<Vantor::Core::Util::IHeartBeat> _heartBeat;
    engine::Subscription _onHeartBeat;
};

}    // namespace Tessaro
