#pragma once
#include <atomic>
#include <functional>
#include <list>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>

namespace tests {

// A certificate that signs itself, and its key, in one PEM file that lasts as long as this object.
class Certificate {
public:
    explicit Certificate(const std::string& host = "localhost");    // a name, or an IP address
    Certificate(const Certificate&) = delete;
    ~Certificate();
    const std::string& File() const { return _file; }

private:
    std::string _file;
};

// One connection as the script of a peer sees it. Calls block; they end when either side closes.
class PeerConnection {
public:
    std::string Read();           // "" once the other side closed
    std::string ReadRequest();    // a whole HTTP request, or "" when none came
    void Write(std::string_view bytes);
    // As HTTP. `headers` are whole lines, each with its \r\n.
    void Answer(std::string_view status, std::string_view body = "", std::string_view headers = "");
    void WaitForEnd() {
        while (!Read().empty()) {}
    }
    void Reset();    // breaks the connection, where the end of the script closes it

private:
    friend class Peer;
    explicit PeerConnection(int socket) : _socket(socket) {}
    ~PeerConnection();
    bool BeginTls(const Certificate& certificate);

    const int _socket;
    std::shared_ptr<void> _tls;
    std::string _left;    // read beyond the last request
};

// A server on this machine that runs a script for every connection, each on a thread of its own.
class Peer {
public:
    using Script = std::function<void(PeerConnection&)>;

    explicit Peer(Script script, const Certificate* certificate = nullptr, const std::string& ip = "127.0.0.1");
    Peer(const Peer&) = delete;
    ~Peer();    // closes all connections and waits for the scripts

    int Port() const { return _port; }
    std::string Address(std::string_view path = "/", std::string_view host = "localhost") const;
    int Connections() const { return _count; }    // so far

private:
    void Accept();
    void Serve(int socket);

    const Script _script;
    const Certificate* const _certificate;
    int _listener = -1, _port = 0;
    std::atomic<int> _count = 0;
    std::mutex _mutex;
    std::list<int> _open;
    std::list<std::thread> _scripts;
    std::thread _accepting;
};

bool HasIpv6();    // many a container has none

// A port where nobody listens, each time another. It is held until the process ends, so that nobody else gets it.
int FreePort();

// A host that no look-up finds. Because of its dash no name server is asked.
inline const std::string UnknownHost = "-nowhere.invalid";

// Removes the environment's proxies, which would look the unknown host up, or answer for it.
void LeaveProxiesOut();

}    // namespace tests
