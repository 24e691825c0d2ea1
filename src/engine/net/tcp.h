#pragma once
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/async/task.h"

namespace engine {

// Numbers that callers ask for, whatever the system calls them: 10047 address family, 10013 access, 10051 network
// unreachable.
struct SocketError : std::runtime_error {
    SocketError(int code, std::string name, const std::string& what)
        : std::runtime_error(what), code(code), name(std::move(name)) {}
    int code;
    std::string name;
};

// A connection to a server. Every answer comes on a pool thread. Only one read and one write may be pending.
class TcpClient {
public:
    enum class Family { Any, OnlyIpv6 };
    explicit TcpClient(Family family = Family::Any);
    TcpClient(const TcpClient&) = delete;
    ~TcpClient() { Close(); }

    Task<> Connect(const std::string& host, int port);                 // tries all addresses of the name
    Task<std::size_t> Read(std::uint8_t* buffer, std::size_t size);    // 0: closed by the peer. The buffer must last
    Task<> Write(std::vector<std::uint8_t> bytes);
    bool IsConnected() const;    // until Close or a failure; the peer's closing shows in Read only
    void Close();                // ends what is pending with an error

private:
    struct Connection;
    std::shared_ptr<Connection> _connection;
};

// All addresses of a name, on a pool thread.
Task<std::vector<std::string>> LookUpHost(const std::string& name);

}    // namespace engine
