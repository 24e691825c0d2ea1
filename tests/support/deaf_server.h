#pragma once
#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace tests {

// Connections to it neither succeed nor fail.
class DeafServer {
public:
    explicit DeafServer(const char* ip = "127.0.0.1", int port = 0) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = inet_addr(ip);
        address.sin_port = htons(static_cast<std::uint16_t>(port));
        socklen_t size = sizeof address;
        const auto any = reinterpret_cast<sockaddr*>(&address);
        EXPECT_EQ(bind(_listener, any, size), 0);
        EXPECT_EQ(listen(_listener, 0), 0);
        getsockname(_listener, any, &size);
        _port = ntohs(address.sin_port);
        EXPECT_EQ(connect(_guest, any, size), 0);    // takes the only place
        pollfd taken{_listener, POLLIN, 0};
        EXPECT_EQ(poll(&taken, 1, 20'000), 1);    // the listener may hear of it later than the guest
    }
    DeafServer(const DeafServer&) = delete;
    ~DeafServer() {
        close(_guest);
        close(_listener);
    }
    int Port() const { return _port; }

private:
    const int _listener = socket(AF_INET, SOCK_STREAM, 0), _guest = socket(AF_INET, SOCK_STREAM, 0);
    int _port = 0;
};

}    // namespace tests
