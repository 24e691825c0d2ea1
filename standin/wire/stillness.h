#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "standin/wire/line_server.h"

namespace standin {

// Waits until nothing is under way between the clients in this process and these servers, so that a test can step the
// clock without a race. It counts bytes and requests at both ends and guesses no times. An answer that a server holds
// back on purpose is not under way; what goes to other servers is waited for only until it is connected. Main thread.
class Stillness {
public:
    // The servers go by this clockwork, and outlive this object.
    Stillness(Clockwork clockwork, std::vector<const LineServer*> servers)
        : _clockwork(std::move(clockwork)), _servers(std::move(servers)) {}

    // Calls `frame`, which must let no time pass, until what has arrived is handled and has started nothing new. No
    // call at all when the network has been idle since the last time. Throws when there is no end.
    void Settle(const std::function<void()>& frame);
    void AwaitWires() const;    // without a frame: what has arrived then waits for the main thread

private:
    bool AreWiresStill() const;

    const Clockwork _clockwork;
    const std::vector<const LineServer*> _servers;
    std::uint64_t _seenChanges = 0;
};

}    // namespace standin
