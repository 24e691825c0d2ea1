#pragma once
#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

// What this process has under way on the network. Tests that step the clock compare it with what the stand-in servers
// have seen, to know when time may go on. An end is reported only after the answer was handed to the pool or the main
// thread. Any thread.
namespace engine::traffic {

enum class Kind {
    Errand,     // work for a network thread that ends by itself: connecting, writing, closing
    Request,    // over HTTP, until it has its answer
    Socket
};

struct Line {
    Kind kind;
    int localPort = 0, remotePort = 0;      // 0 until it is connected
    std::int64_t sent = 0, received = 0;    // bytes of a socket
    int reads = 0;                          // that wait for bytes
    bool isClosed = false;                  // by this side
};

// Keeps a line in the list. While a test controls the clock a closed socket stays there: its server may not know yet.
class Entry {
public:
    explicit Entry(Kind kind);
    Entry(const Entry&) = delete;
    ~Entry();

    void Connect(int localPort, int remotePort) const;
    void Send(std::size_t bytes) const;
    void BeginRead() const;
    void EndRead(std::size_t bytes) const;
    void Close() const;

private:
    const std::uint64_t _id;
};

using Errand = std::shared_ptr<const Entry>;    // under way while somebody holds it
Errand BeginErrand();

std::vector<Line> Lines();
std::uint64_t Changes();    // how often the list has changed

}    // namespace engine::traffic
