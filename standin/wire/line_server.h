#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "standin/wire/clockwork.h"

namespace standin {

// The server's end of one connection. For use under the clockwork's lock.
class Line {
public:
    virtual void Write(std::string bytes) = 0;
    virtual void Close() = 0;                       // after what was written
    virtual void SetHolding(bool isHolding) = 0;    // an answer is kept back on purpose, so nobody should wait for it

protected:
    ~Line() = default;
};

// The protocol on one connection, destroyed with it. Made, called and destroyed under the clockwork's lock.
class Talk {
public:
    virtual ~Talk() = default;
    virtual void Hear(std::string_view bytes) = 0;
};

struct LineState {
    std::int64_t heard = 0, said = 0;    // bytes that were handled, and that were given to Write
    bool isHolding = false;
    bool isClosing = false;    // and not over yet
    bool isOver = false;
};

// Takes connections on a loopback port, with one thread for all of them. Any thread.
class LineServer {
public:
    using MakeTalk = std::function<std::unique_ptr<Talk>(Line&)>;
    enum class Pace { AsWritten, ByteByByte, Joined };

    LineServer(Clockwork clockwork, int port, MakeTalk makeTalk);    // 0: any free port. Throws when it can't listen
    LineServer(const LineServer&) = delete;
    ~LineServer();

    int Port() const;
    void SetPace(Pace pace);
    void SetRefusing(bool isRefusing);    // new connections; the port stays this server's
    bool IsRefusing() const;

    void ForgetEndedLines();    // drops their states; not while a client may still wait to hear of the end

    int OpenLines() const;    // also one that waits to be accepted
    bool HasWaitingLine() const;
    std::optional<LineState> StateOf(int clientPort) const;    // of the last line from that port

private:
    class Sockets;
    std::unique_ptr<Sockets> _sockets;
};

}    // namespace standin
