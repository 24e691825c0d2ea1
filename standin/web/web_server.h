#pragma once
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "standin/web/web_fault.h"
#include "standin/web/web_messages.h"
#include "standin/wire/line_server.h"

namespace standin {

// An HTTP server on this machine. It keeps what it was asked, and any end point can be made to fail. Paths are
// patterns, see PathFits. Any thread; handlers run one at a time, under the clockwork's lock.
//
// An owner whose handlers use its members keeps the server as its last member.
class WebServer {
public:
    using Handler = std::function<WebAnswer(const WebRequest&)>;

    explicit WebServer(Clockwork clockwork = {}, int port = 0);    // listens when it returns; throws when it can't

    int Port() const { return _lines.Port(); }
    std::string Address() const;    // "http://127.0.0.1:PORT", without a closing "/"

    // The last route that fits is taken. Without one the answer is 404; when a handler can't read its JSON, 400.
    void Route(std::string method, std::string path, Handler handler);

    void Fail(std::string path, WebFault fault);    // the last one that fits is taken
    void Mend(const std::string& path = "*");       // as it was given to Fail; "*" ends all faults
    void SetRefusing(bool isRefusing) { _lines.SetRefusing(isRefusing); }    // as if nobody listened

    std::vector<WebRequest> Requests(const std::string& path = "*") const;    // oldest first, also those that failed
    void ForgetRequests();
    void ForgetPast();    // also the connections that have ended

    const LineServer& Lines() const { return _lines; }

private:
    class Exchange;
    struct Entry {
        std::string method, path;
        Handler handler;
    };

    void Remember(const WebRequest& request);
    std::optional<WebFault> TakeFault(const std::string& path);
    WebAnswer Answer(const WebRequest& request) const;

    const Clockwork _clockwork;
    std::vector<Entry> _routes;
    std::vector<std::pair<std::string, WebFault>> _faults;
    std::deque<WebRequest> _requests;
    LineServer _lines;
};

}    // namespace standin
