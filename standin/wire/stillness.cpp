#include "standin/wire/stillness.h"

#include <algorithm>
#include <chrono>
#include <stdexcept>
#include <thread>

#include "engine/base/clock.h"
#include "engine/net/traffic.h"

namespace standin {
namespace {

namespace traffic = engine::traffic;

bool IsUnderWay(const traffic::Line& client, const LineServer& server) {
    const std::optional<LineState> state = server.StateOf(client.localPort);
    const bool isReading = client.reads > 0;
    if (client.kind == traffic::Kind::Request) return !state || !state->isHolding;
    if (!state) return isReading || (!client.isClosed && !server.IsRefusing()) || server.HasWaitingLine();
    if (state->isOver) return isReading;    // a client that reads still has to hear of the end
    return client.isClosed || state->isClosing || state->heard != client.sent ||
           (isReading && client.received != state->said);
}

}    // namespace

void Stillness::Settle(const std::function<void()>& frame) {
    // An answer reaches its caller through a few hops between the pool and the main thread.
    constexpr int framesAfterTraffic = 4, mostFrames = 20'000;
    for (int frames = 0, owed = 0; frames < mostFrames; ++frames, --owed) {
        AwaitWires();
        if (const std::uint64_t changes = traffic::Changes(); std::exchange(_seenChanges, changes) != changes)
            owed = framesAfterTraffic;
        if (!owed) return;
        frame();
    }
    throw std::runtime_error("the client talks without end although no time passes");
}

// Checks twice, and lets the thread pool work in between: what that starts, in client or server, shows in the second
// check or in the count of changes.
void Stillness::AwaitWires() const {
    using namespace std::chrono_literals;
    const auto end = std::chrono::steady_clock::now() + 90s;
    for (;; std::this_thread::sleep_for(50us)) {
        const std::uint64_t changes = traffic::Changes();
        if (AreWiresStill()) {
            if (engine::clock.IsInHand()) engine::clock.Advance(0);
            if (AreWiresStill() && traffic::Changes() == changes) return;
        }
        if (std::chrono::steady_clock::now() > end) throw std::runtime_error("something stays under way on the wires");
    }
}

bool Stillness::AreWiresStill() const {
    const auto lock = _clockwork.Lock();
    return std::ranges::none_of(traffic::Lines(), [this](const traffic::Line& line) {
        if (!line.remotePort) return line.kind != traffic::Kind::Socket;
        const auto server = std::ranges::find(_servers, line.remotePort, &LineServer::Port);
        return server != _servers.end() && IsUnderWay(line, **server);
    });
}

}    // namespace standin
