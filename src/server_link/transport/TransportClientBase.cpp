#include "server_link/transport/TransportClientBase.h"

#include "core_runtime/results/Preconditions.h"

namespace Tessaro {

namespace Preconditions = Vantor::Core::ErrorHandling::Preconditions;

static constexpr char WrongState[] = "Transport's state was \"{0}\" but expected \"{1}\"";

std::string TransportErrorEventArgs::ToString() const {
    const char* name = Code == ErrorCode::ClientDisposed ? "ClientDisposed" : "TransportStateIncorrect";
    return engine::Format("Code: {0}, Message: {1}", name, Message);
}

TransportClientBase::TransportClientBase(const TransportSettings& settings, std::unique_ptr<TransportBase> transport)
    : Transport(std::move(transport))
    , _settings(settings)
    , _onStateChanged(Transport->StateChanged.Subscribe([this](const auto& args) { OnStateChanged(args); }))
    , _onMessageReceived(Transport->MessageReceived.Subscribe([this](const auto& args) { OnMessageReceived(args); })) {}

bool TransportClientBase::IsLive(const char* kind, const char* member) const {
    return Preconditions::False(_isDisposed, "TransportClient object is disposed. {0}:\"{1}\"", kind, member);
}

void TransportClientBase::OnStateChanged(const StateChangedEventArgs& args) {
    if (args.State == ConnectionState::Connected) OnStateChangedConnected();
    if (args.State == ConnectionState::Disconnected) OnStateChangedDisconnected();
}

bool TransportClientBase::Connect() {
    if (!IsLive("Method", "Connect")) return false;
    const ConnectionState state = TransportState();
    if (!Preconditions::True(state == ConnectionState::Disconnected, WrongState, engine::EnumName(state),
                             "Disconnected"))
        return false;
    const ServerAddress* server = _availableServers.Next();
    return Preconditions::NotNull(server, "Object:\"{0}\" in method:\"{1}\"", "availableServers",
                                  "TransportClientBase") &&
           Transport->Connect(*server);
}

void TransportClientBase::Disconnect() {
    if (IsLive("Method", "Disconnect")) Transport->Disconnect();
}

Vantor::Core::Util::Result<TransportErrorEventArgs> TransportClientBase::SendRequest(const engine::Bytes& frame) {
    using Result = Vantor::Core::Util::Result<TransportErrorEventArgs>;
    if (!IsLive("Method", "SendRequest"))
        return Result::Error({ErrorCode::ClientDisposed, "TransportClient has been disposed"},
                             "TransportClientBase is disposed");
    const std::string state = engine::EnumName(TransportState());
    if (!Preconditions::True(TransportState() == ConnectionState::Connected, WrongState, state, "Connected"))
        return Result::Error({ErrorCode::TransportStateIncorrect, "Invalid transport state"},
                             engine::Format(WrongState, state, "Connected"));
    Transport->Send(frame);
    return Result::Success();
}

void TransportClientBase::Dispose() {
    if (_isDisposed) return;
    _onStateChanged.Cancel();
    _onMessageReceived.Cancel();
    Transport->Dispose();
    _isDisposed = true;
    CleanUp();
}

}    // namespace Tessaro
