#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/bytes.h"

namespace engine {

// A connection to a web server that carries whole messages both ways. Any thread.
class WebSocket {
public:
    enum class State { Connecting, Open, Closing, Closed };

    // They come one after another on the connection's own thread; `closed` is the last. A failed connection tells
    // `failed` first.
    struct Events {
        std::function<void()> opened, failed;
        std::function<void(Bytes message, bool isBinary)> received;
        std::function<void(std::uint16_t code, const std::string& reason, bool wasClean)> closed;
    };

    WebSocket(const std::string& address, const std::vector<std::string>& protocols, Events events);    // connects
    WebSocket(const WebSocket&) = delete;
    ~WebSocket();    // ends the connection at once; no event follows

    void Send(Bytes message, bool isBinary);    // queued until it is open; ignored once it is closing
    // After what was sent before. It counts as clean once the server has been told: no answer is waited for.
    void Close(std::uint16_t code, const std::string& reason);
    State GetState() const;

private:
    struct Connection;
    std::shared_ptr<Connection> _connection;
};

}    // namespace engine
