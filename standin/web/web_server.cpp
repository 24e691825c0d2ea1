/*
 * Answers HTTP requests from a list of routes and spoils chosen ones on demand. Each line gets an
 * Exchange, which gathers bytes until AnswerHttp finds a whole request; Handle then records it,
 * takes a fault for its path and, unless the fault keeps it away, lets the newest fitting route
 * answer. Deliver sends, delays, holds or drops the outcome by the kind of fault. The public
 * methods that touch the routes, faults or recorded requests lock the clockwork first.
 */
#include "standin/web/web_server.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "standin/web/http_codec.h"

namespace standin {

// One request and its answer; then the line closes.
class WebServer::Exchange final : public Talk {
public:
    Exchange(WebServer& server, Line& line) : _server(server), _line(line) {}

    void Hear(std::string_view bytes) override {
        if (_answer) return;
        _request += bytes;
        _answer = AnswerHttp(_request, [this](const WebRequest& request) { return Handle(request); });
        if (_answer) Deliver();
    }

private:
    using Kind = WebFault::Kind;

    bool Suffers(Kind kind) const { return _fault && _fault->kind == kind; }

    WebAnswer Handle(const WebRequest& request) {
        _server.Remember(request);
        _fault = _server.TakeFault(request.path);
        // The handler isn't called. Hanging and ClosedLine have only the default answer here,
        // which Deliver never writes.
        if (_fault && !_fault->LetsRequestThrough()) return _fault->answer;
        WebAnswer answer = _server.Answer(request);
        if (Suffers(Kind::WrongTypes)) answer.body = WithWrongTypes(answer.body);
        return answer;
    }

    void Deliver() {
        if (Suffers(Kind::ClosedLine) || Suffers(Kind::LostAnswer)) return _line.Close();
        if (!Suffers(Kind::Slow) && !Suffers(Kind::Hanging)) return Send();
        // A hanging request stays held with no alarm, so nothing here ever writes its answer.
        _line.SetHolding(true);
        if (Suffers(Kind::Slow)) _delay = _server._clockwork.After(_fault->seconds, [this] { Send(); });
    }

    void Send() {
        _line.Write(*_answer);
        _line.Close();
    }

    WebServer& _server;
    Line& _line;
    std::string _request;
    std::optional<std::string> _answer;
    std::optional<WebFault> _fault;
    Clockwork::Alarm _delay;
};

WebServer::WebServer(Clockwork clockwork, int port)
    : _clockwork(std::move(clockwork))
    , _lines(_clockwork, port, [this](Line& line) { return std::make_unique<Exchange>(*this, line); }) {}

std::string WebServer::Address() const { return "http://127.0.0.1:" + std::to_string(Port()); }

void WebServer::Route(std::string method, std::string path, Handler handler) {
    const auto lock = _clockwork.Lock();
    _routes.push_back({std::move(method), std::move(path), std::move(handler)});
}

void WebServer::Fail(std::string path, WebFault fault) {
    const auto lock = _clockwork.Lock();
    _faults.emplace_back(std::move(path), std::move(fault));
}

void WebServer::Mend(const std::string& path) {
    const auto lock = _clockwork.Lock();
    // The argument is the pattern and the fault's path is what must fit: "*" removes all, but
    // "login" leaves a fault that was set for "*".
    std::erase_if(_faults, [&](const auto& fault) { return PathFits(path, fault.first); });
}

std::vector<WebRequest> WebServer::Requests(const std::string& path) const {
    const auto lock = _clockwork.Lock();
    std::vector<WebRequest> requests;
    for (const WebRequest& request : _requests)
        if (PathFits(path, request.path)) requests.push_back(request);
    return requests;
}

void WebServer::ForgetRequests() {
    const auto lock = _clockwork.Lock();
    _requests.clear();
}

void WebServer::ForgetPast() {
    ForgetRequests();
    _lines.ForgetEndedLines();
}

void WebServer::Remember(const WebRequest& request) {
    constexpr std::size_t mostRequests = 5000;    // a server may run for days
    _requests.push_back(request);
    if (_requests.size() > mostRequests) _requests.pop_front();
}

std::optional<WebFault> WebServer::TakeFault(const std::string& path) {
    // The newest fault wins. One whose count has run out is skipped, so an older one shows again:
    // after a lasting 503, Slow(5).Times(1) delays one request, and the next gets 503.
    for (auto entry = _faults.rbegin(); entry != _faults.rend(); ++entry) {
        WebFault& fault = entry->second;
        if (!PathFits(entry->first, path) || fault.times == 0) continue;
        if (fault.times) --*fault.times;
        return fault;
    }
    return {};
}

// What a handler throws becomes the answer: 400 for a JSON error, 500 for other exceptions.
WebAnswer WebServer::Answer(const WebRequest& request) const try {
    // Searched from the back, so a later route replaces an earlier one with the same method and
    // path. A known path with another method is a 404 too.
    const auto route = std::find_if(_routes.rbegin(), _routes.rend(), [&](const Entry& entry) {
        return entry.method == request.method && PathFits(entry.path, request.path);
    });
    return route == _routes.rend() ? WebAnswer::Text(404, "No such end point") : route->handler(request);
} catch (const Json::exception& error) {
    return WebAnswer::Text(400, error.what());
} catch (const std::exception& error) { return WebAnswer::Text(500, error.what()); }

}    // namespace standin
