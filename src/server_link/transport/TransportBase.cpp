#include "server_link/transport/TransportBase.h"

#include "core_runtime/results/Preconditions.h"

namespace Tessaro {

namespace Preconditions = Vantor::Core::ErrorHandling::Preconditions;
using enum ConnectionState;

const engine::EnumNames& NamesOf(ConnectionState) {
    static const engine::EnumNames names = engine::MakeEnumNames<ConnectionState>({{Disconnected, "Disconnected"},
                                                                                   {Disconnecting, "Disconnecting"},
                                                                                   {Connecting, "Connecting"},
                                                                                   {Connected, "Connected"}});
    return names;
}

bool TransportBase::IsLive(const char* kind, const char* member) const {
    return Preconditions::False(_isDisposed, "TransportBase object is disposed. {0}:\"{1}\"", kind, member);
}

ConnectionState TransportBase::State() const { return IsLive("Property", "State") ? _state : Disconnected; }

bool TransportBase::TransitionState(ConnectionState expected, ConnectionState next) {
    if (_state != expected || _state == next) return false;
    _state = next;
    StateChanged.RaiseGuarded({next});
    return true;
}

void TransportBase::Disconnect() {
    if (_state == Disconnected) return;
    CleanUp();
    TransitionState(_state, Disconnected);
}

void TransportBase::Dispose() {
    _isDisposed = true;    // first, or a handler of StateChanged could connect again
    Disconnect();
}

}    // namespace Tessaro
