#pragma once

namespace Tessaro {

// Second base of a response command whose message starts a countdown. While the message is held back, the server's
// countdown runs.
struct TimedResponseCommand {
    double SecondsHeldBack = 0;    // of the message that is being executed; set by the remote layer
};

}    // namespace Tessaro
