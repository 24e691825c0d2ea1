#pragma once
#include "core_runtime/results/Result.h"
#include "server_link/transport/AvailableServers.h"

namespace Tessaro {

enum class DisconnectReason { Manual = 0, ServerClose = 1, ConnectingTimeout = 2, MaxReconnectionAttempts = 3 };
struct DisconnectedEventArgs {
    DisconnectReason Reason;
};

enum class ErrorCode { ClientDisposed = -1000, TransportStateIncorrect = -1001 };
struct TransportErrorEventArgs {
    ErrorCode Code = {};
    std::string Message;
    std::string ToString() const;
};

// Owns the connection, and knows the servers to connect to. Main thread only.
class TransportClientBase : public IDisposable {
public:
    engine::Event<> Connected, ConnectionFailed;
    engine::Event<const DisconnectedEventArgs&> Disconnected;

    const TransportSettings& Settings() const { return _settings; }
    bool IsDisposed() const { return _isDisposed; }
    bool IsConnected() const {
        return IsLive("Property", "IsConnected") && TransportState() == ConnectionState::Connected;
    }
    ConnectionState TransportState() const { return _isDisposed ? ConnectionState::Disconnected : Transport->State(); }
    void SetAvailableServers(AvailableServers servers) { _availableServers = std::move(servers); }
    const ServerAddress* Server() { return _availableServers.Current(); }    // of the latest attempt

    virtual bool Connect();    // to the next server; true when an attempt began
    virtual void Disconnect();
    Vantor::Core::Util::Result<TransportErrorEventArgs> SendRequest(const engine::Bytes& frame);
    void Dispose() override;

protected:
    TransportClientBase(const TransportSettings& settings, std::unique_ptr<TransportBase> transport);

    virtual void OnStateChangedConnected() = 0;
    virtual void OnStateChangedDisconnected() = 0;
    virtual void OnMessageReceived(const MessageEventArgs& args) = 0;
    virtual void CleanUp() = 0;
    bool IsLive(const char* kind, const char* member) const;    // reports it when disposed

    const std::unique_ptr<TransportBase> Transport;

private:
    void OnStateChanged(const StateChangedEventArgs& args);

    const TransportSettings _settings;
    AvailableServers _availableServers;
    bool _isDisposed = false;
    engine::Subscription _onStateChanged, _onMessageReceived;
};

}    // namespace Tessaro
