#pragma once

namespace Tessaro {

// Second base of a response command whose message starts a clock. A pause holds the message back, but not the clock of
// the server.
struct TimedResponseCommand {
    double SecondsHeldBack = 0;    // of the message that is being executed; set by the remote layer
};

}    // namespace Tessaro
