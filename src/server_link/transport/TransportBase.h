#pragma once
#include <string>

#include "engine/base/bytes.h"
#include "engine/base/date_time.h"
#include "engine/base/enum_names.h"
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

enum class ConnectionState { Disconnected = 0, Disconnecting = 1, Connecting = 2, Connected = 3 };
const engine::EnumNames& NamesOf(ConnectionState);

enum class ReconnectionStrategy { Constant = 0, Arithmetic = 1, Exponential = 2 };
enum class WebSocketMode { Byte = 0, String = 1 };

struct TransportSettings {
    engine::TimeSpan ServiceTimeout = engine::TimeSpan::FromSeconds(9);    // silence that ends a connection
    engine::TimeSpan PingTimeout = engine::TimeSpan::FromSeconds(3);       // silence before the first ping
    engine::TimeSpan PingInterval = engine::TimeSpan::FromSeconds(3);
    Tessaro::ReconnectionStrategy ReconnectionStrategy = Tessaro::ReconnectionStrategy::Arithmetic;
    engine::TimeSpan ReconnectionInterval = engine::TimeSpan::FromSeconds(3);
    int MaxReconnectionAttempts = 0;    // automatic ones; with 0 only the layers above reconnect
    int TransportBufferSize = 65536;    // in bytes
    Tessaro::WebSocketMode WebSocketMode = Tessaro::WebSocketMode::String;
};

struct ServerAddress {
    std::string Host;
    int Port = 0;
    std::string Scheme, Path;
    bool operator==(const ServerAddress&) const = default;
};

struct StateChangedEventArgs {
    ConnectionState State;
};
struct MessageEventArgs {
    engine::Bytes Bytes;
};

// Bytes to and from one server at a time. Main thread only, and so are its events.
class TransportBase : public IDisposable {
public:
    engine::Event<const StateChangedEventArgs&> StateChanged;    // a handler may begin the next connection
    engine::Event<const MessageEventArgs&> MessageReceived;

    ConnectionState State() const;
    virtual bool IsOpen() const = 0;    // the socket: its end may be known while the state is still `Connected`
    virtual bool Connect(const ServerAddress& uri) = 0;    // true when an attempt began
    virtual void Disconnect();
    virtual void Send(const engine::Bytes& bytes) = 0;    // lost while not connected
    void Dispose() override;

protected:
    bool IsLive(const char* kind, const char* member) const;    // reports it when disposed
    bool TransitionState(ConnectionState expected, ConnectionState next);
    virtual void CleanUp() = 0;    // lets go of the connection

private:
    ConnectionState _state = ConnectionState::Disconnected;
    bool _isDisposed = false;
};

}    // namespace Tessaro
