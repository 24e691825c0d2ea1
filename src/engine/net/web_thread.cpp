#include "engine/net/web_thread.h"

#include <curl/curl.h>

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <map>
#include <mutex>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/net/reachability.h"
#include "engine/net/traffic.h"

namespace engine::web {
namespace {

// Callers go by these texts: whether to retry, and whether the machine is offline. A number and a comma in front is a
// code that they know: -1000 and -1002 are bad addresses, -1200 is TLS.
constexpr auto timeoutError = "Request timeout";
constexpr auto noRouteError = "Network is unreachable";
constexpr auto noServerError = "Cannot connect to destination host";
constexpr auto lostError = "The network connection was lost.";    // retried, also with POST
constexpr auto resetError = "Connection reset by peer";           // not retried

struct UrlParts {
    std::string scheme, host, port;
    bool operator==(const UrlParts&) const = default;
};

std::optional<UrlParts> TakeApart(const std::string& address) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), CURLU_NON_SUPPORT_SCHEME)) return {};
    const auto part = [&](CURLUPart which) {
        char* text = nullptr;
        if (curl_url_get(url.get(), which, &text, CURLU_DEFAULT_PORT)) return std::string();
        const std::string result = ToLower(text);
        curl_free(text);
        return result;
    };
    return UrlParts{part(CURLUPART_SCHEME), part(CURLUPART_HOST), part(CURLUPART_PORT)};
}

bool IsRepeatable(const std::string& method) { return method == "GET" || method == "PUT" || method == "DELETE"; }

// A request on its way, redirects included. Belongs to the web thread once it has started.
class Exchange {
public:
    Exchange(Question question, std::shared_ptr<Progress> progress, std::function<void(Answer)> done)
        : _question(std::move(question))
        , _progress(std::move(progress))
        , _done(std::move(done))
        , _repeatable(IsRepeatable(_question.method)) {}
    ~Exchange() {
        curl_slist_free_all(_headers);
        curl_slist_free_all(_forgotten);
    }

    CURL* Handle() const { return _easy.get(); }
    std::string Place() const;    // host:port
    void LookUpAnew();            // its host, though an earlier request may have done so

    bool Prepare();           // false when it can't be sent
    bool FollowRedirect();    // false when there is no redirect, or it must not be followed
    void Finish(CURLcode code);
    void Fail(std::string error) { _done({0, std::move(error), {}, {}}); }

private:
    static std::size_t OnHeader(char* text, std::size_t, std::size_t size, void* self);
    static std::size_t OnBody(char* bytes, std::size_t, std::size_t size, void* self);
    static int OnProgress(void* self, curl_off_t downTotal, curl_off_t down, curl_off_t upTotal, curl_off_t up);
    static int OnSending(void* self, char*, char*, int remotePort, int localPort);

    bool Refuse(std::string fault) {
        _question.fault = std::move(fault);
        return false;
    }
    bool Fits(std::size_t size);
    bool HasSent() const;
    // Whether the caller may retry. A server that redirected the request may have acted on it.
    bool MayBeAskedAgain() const { return _repeatable || (!HasSent() && _redirects == 0); }
    std::string ErrorText(CURLcode code) const;

    const traffic::Entry _traffic{traffic::Kind::Request};    // first, so that it ends after the answer was handed on
    Question _question;
    const std::shared_ptr<Progress> _progress;
    const std::function<void(Answer)> _done;
    const bool _repeatable;
    Answer _answer;
    std::string _statusLine;
    std::size_t _received = 0;
    int _redirects = 0;
    bool _sending = false;
    curl_slist *_headers = nullptr, *_forgotten = nullptr;
    char _description[CURL_ERROR_SIZE] = "";
    // Last: it refers to the others.
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> _easy{curl_easy_init(), curl_easy_cleanup};
};

bool Exchange::Prepare() {
    if (_question.fault) return false;
    const auto parts = TakeApart(_question.address);
    if (!parts) return Refuse("-1000, the address is malformed");
    if (parts->scheme != "https" && !(parts->scheme == "http" && _question.plainHttp))
        return Refuse("-1002, " + parts->scheme + " is not allowed here");

    CURL* const easy = Handle();
    const auto set = [easy](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
    curl_easy_reset(easy);
    set(CURLOPT_ERRORBUFFER, _description);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);    // else ending a request waits for a host look-up that hangs, and all others with it
    set(CURLOPT_HTTP_VERSION, long{CURL_HTTP_VERSION_1_1});
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    // A connection that was idle for longer may be dead without a word: the network is another one, or a router has
    // forgotten it. The request would wait for its whole time.
    set(CURLOPT_MAXAGE_CONN, 5L);
    // Half of it is for the first address, if there are several. Callers give most requests 10 s.
    set(CURLOPT_CONNECTTIMEOUT, 8L);
    // Pictures have no limit of their own, as lines may be slow: one that brings nothing for a minute is dead.
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, 60L);
    if (!_question.certificates.empty()) set(CURLOPT_CAINFO, _question.certificates.c_str());
    set(CURLOPT_URL, _question.address.c_str());
    if (IsLoopbackUrl(_question.address)) set(CURLOPT_PROXY, "");    // else as the environment says

    const std::string& method = _question.method;
    if (!_question.body.empty() || method == "POST" || method == "PUT" || method == "PATCH") {
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_question.body.size()));
        set(CURLOPT_POSTFIELDS, _question.body.empty() ? "" : reinterpret_cast<const char*>(_question.body.data()));
    }
    set(CURLOPT_CUSTOMREQUEST, method.c_str());

    curl_slist_free_all(std::exchange(_headers, nullptr));
    const auto add = [this](const std::string& line) { _headers = curl_slist_append(_headers, line.c_str()); };
    add("Expect:");    // without a value: not sent, though the library would by itself
    add("Content-Type:");
    for (const auto& [name, value] : _question.headers) add(value.empty() ? name + ";" : name + ": " + value);
    set(CURLOPT_HTTPHEADER, _headers);

    set(CURLOPT_HEADERFUNCTION, &OnHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_WRITEFUNCTION, &OnBody);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_XFERINFOFUNCTION, &OnProgress);
    set(CURLOPT_XFERINFODATA, this);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_PREREQFUNCTION, &OnSending);
    set(CURLOPT_PREREQDATA, this);
    _sending = false;
    return true;
}

std::string Exchange::Place() const {
    const auto parts = TakeApart(_question.address);
    return parts ? parts->host + ":" + parts->port : "";
}

void Exchange::LookUpAnew() {
    curl_slist_free_all(std::exchange(_forgotten, curl_slist_append(nullptr, ("-" + Place()).c_str())));
    curl_easy_setopt(Handle(), CURLOPT_RESOLVE, _forgotten);
}

// Done by hand, since what is secret here travels in headers of any name, and in bodies.
bool Exchange::FollowRedirect() {
    long status = 0;
    char* target = nullptr;
    curl_easy_getinfo(Handle(), CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(Handle(), CURLINFO_REDIRECT_URL, &target);
    const bool keepsMethod = status == 307 || status == 308;
    if (!target || (status != 301 && status != 302 && status != 303 && !keepsMethod)) return false;
    if (++_redirects > 20) return Refuse("Too many redirects");

    const std::string address = target;
    const auto dropHeaders = [this](auto mustGo) {
        std::erase_if(_question.headers, [&](const auto& header) { return mustGo(ToLower(header.first)); });
    };
    if (status == 303 || (!keepsMethod && _question.method == "POST")) {
        _question.method = "GET";
        _question.body.clear();
        dropHeaders([](const std::string& name) { return name.starts_with("content-"); });
    }
    if (TakeApart(address) != TakeApart(_question.address)) {
        if (!_question.body.empty()) return Refuse("Redirected to another host");
        dropHeaders([](const std::string& name) { return !name.starts_with("accept") && name != "user-agent"; });
    }
    _question.address = address;
    _answer = {};
    return Prepare();
}

void Exchange::Finish(CURLcode code) {
    if (_question.fault) return Fail(*_question.fault);
    if (code != CURLE_OK) return Fail(ErrorText(code));
    long status = 0;
    curl_easy_getinfo(Handle(), CURLINFO_RESPONSE_CODE, &status);
    _answer.status = static_cast<int>(status);
    if (status >= 400) _answer.error = _statusLine;
    _progress->up = _progress->down = 1;
    _done(std::move(_answer));
}

bool Exchange::HasSent() const {
    long size = 0;
    curl_easy_getinfo(Handle(), CURLINFO_REQUEST_SIZE, &size);
    return size > 0;
}

std::string Exchange::ErrorText(CURLcode code) const {
    const std::string description = *_description ? _description : curl_easy_strerror(code);
    long systemError = 0;
    switch (code) {
        case CURLE_COULDNT_RESOLVE_HOST:
        case CURLE_COULDNT_RESOLVE_PROXY: return "Could not resolve host: " + TakeApart(_question.address)->host;
        case CURLE_COULDNT_CONNECT:
        case CURLE_OPERATION_TIMEDOUT:    // the library's own limit for connecting
            curl_easy_getinfo(Handle(), CURLINFO_OS_ERRNO, &systemError);
            if (systemError == ENETUNREACH || systemError == EHOSTUNREACH) return noRouteError;
            return code == CURLE_OPERATION_TIMEDOUT ? timeoutError : noServerError;
        case CURLE_SSL_CONNECT_ERROR:
        case CURLE_PEER_FAILED_VERIFICATION:
        case CURLE_SSL_CERTPROBLEM:
        case CURLE_SSL_CIPHER:
        case CURLE_SSL_CACERT_BADFILE:
        case CURLE_SSL_ISSUER_ERROR:
        case CURLE_SSL_INVALIDCERTSTATUS: return MayBeAskedAgain() ? "-1200, " + description : resetError;
        case CURLE_GOT_NOTHING:
        case CURLE_SEND_ERROR:
        case CURLE_RECV_ERROR:
        case CURLE_PARTIAL_FILE:
        case CURLE_ABORTED_BY_CALLBACK:    // see OnSending
            return MayBeAskedAgain() ? lostError : resetError;
        default: return description;
    }
}

bool Exchange::Fits(std::size_t size) {
    _received += size;
    return _received <= _question.limit || Refuse("The answer is too large");
}

std::size_t Exchange::OnHeader(char* text, std::size_t, std::size_t size, void* self) {
    auto& exchange = *static_cast<Exchange*>(self);
    if (!exchange.Fits(size)) return 0;
    const std::string whole = RepairUtf8({text, size});
    const std::string_view line = Trim(whole);
    const std::size_t colon = line.find(':');
    if (line.starts_with("HTTP/")) {
        exchange._statusLine = line;
        exchange._answer.headers.clear();    // those of an interim answer
    } else if (colon != std::string_view::npos) {
        exchange._answer.headers.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
    }
    return size;
}

std::size_t Exchange::OnBody(char* bytes, std::size_t, std::size_t size, void* self) {
    auto& exchange = *static_cast<Exchange*>(self);
    if (!exchange.Fits(size)) return 0;
    exchange._answer.body.insert(exchange._answer.body.end(), bytes, bytes + size);
    return size;
}

int Exchange::OnProgress(void* self, curl_off_t downTotal, curl_off_t down, curl_off_t upTotal, curl_off_t up) {
    const auto part = [](curl_off_t now, curl_off_t total) {
        if (total <= 0) total = now + 1'000'000;    // unknown: always a little more
        return static_cast<float>(static_cast<double>(now) / static_cast<double>(total));
    };
    auto& progress = *static_cast<Exchange*>(self)->_progress;
    progress.up = part(up, upTotal);
    progress.down = part(down, downTotal);
    return 0;
}

// When a connection kept from an earlier request turns out dead, the library sends again by itself, with any method.
int Exchange::OnSending(void* self, char*, char*, int remotePort, int localPort) {
    auto& exchange = *static_cast<Exchange*>(self);
    exchange._traffic.Connect(localPort, remotePort);
    const bool again = std::exchange(exchange._sending, true);
    const bool mayActTwice = again && exchange.HasSent() && !IsRepeatable(exchange._question.method);
    return mayActTwice ? CURL_PREREQFUNC_ABORT : CURL_PREREQFUNC_OK;
}

class WebThread {
public:
    // Never freed: what still runs ends with the process.
    static WebThread& Get() {
        static WebThread& thread = *new WebThread;
        static const struct Closer {
            ~Closer() {
                thread.Do([] { thread._ending = true; });
                thread._thread.join();
            }
        } closer;
        return thread;
    }

    void Start(std::int64_t id, const std::shared_ptr<Exchange>& exchange) {
        Do([this, id, exchange] {
            if (!exchange->Prepare()) return exchange->Finish(CURLE_OK);
            _running[id] = exchange;
            Send(*exchange);
        });
    }

    void End(std::int64_t id, const char* error = nullptr) {
        Do([this, id, error, errand = traffic::BeginErrand()] {
            const auto found = _running.find(id);
            if (found == _running.end()) return;
            const auto exchange = Take(found);
            if (!error) return;
            Note(*exchange, CURLE_OPERATION_TIMEDOUT);
            exchange->Fail(error);
        });
    }

private:
    using Running = std::map<std::int64_t, std::shared_ptr<Exchange>>;

    void Do(std::function<void()> action) {
        {
            std::lock_guard lock(_mutex);
            _actions.push_back(std::move(action));
        }
        curl_multi_wakeup(_multi);
    }

    void Send(Exchange& exchange) {
        constexpr double atOnce = 0.3;    // seconds
        const auto silent = _silentSince.find(exchange.Place());
        if (silent != _silentSince.end() && clock.RealTime() - silent->second > atOnce) {
            _silentSince.erase(silent);
            exchange.LookUpAnew();
        }
        curl_multi_add_handle(_multi, exchange.Handle());
    }
    void Note(const Exchange& exchange, CURLcode code) {
        constexpr double slowLookUp = 2, keptByLibrary = 60;    // seconds
        const double now = clock.RealTime();
        double lookUp = 0;    // nearly none if the name was known
        curl_easy_getinfo(exchange.Handle(), CURLINFO_NAMELOOKUP_TIME, &lookUp);
        if (lookUp > slowLookUp) _slowUntil = now + keptByLibrary;
        if (code == CURLE_OK) _silentSince.erase(exchange.Place());
        else if (code != CURLE_OPERATION_TIMEDOUT || now >= _slowUntil) _silentSince.try_emplace(exchange.Place(), now);
    }

    std::shared_ptr<Exchange> Take(Running::iterator running) {
        curl_multi_remove_handle(_multi, running->second->Handle());
        return _running.extract(running).mapped();
    }

    void Run() {
        sigset_t broken;    // TLS may write to a closed connection
        sigemptyset(&broken);
        sigaddset(&broken, SIGPIPE);
        pthread_sigmask(SIG_BLOCK, &broken, nullptr);
        while (!_ending) {
            int count = 0;
            curl_multi_perform(_multi, &count);
            while (const CURLMsg* message = curl_multi_info_read(_multi, &count))
                HandleEnd(message->easy_handle, message->data.result);
            // It doesn't see by itself that the second address of a name connects, after the first one didn't answer.
            curl_multi_poll(_multi, nullptr, 0, _running.empty() ? 60'000 : 200, nullptr);
            std::unique_lock lock(_mutex);
            const auto actions = std::exchange(_actions, {});
            lock.unlock();
            for (const auto& action : actions) action();
        }
    }

    void HandleEnd(CURL* easy, CURLcode code) {
        const auto running = std::find_if(_running.begin(), _running.end(),
                                          [&](const auto& entry) { return entry.second->Handle() == easy; });
        curl_multi_remove_handle(_multi, easy);
        Note(*running->second, code);
        if (code == CURLE_OK && running->second->FollowRedirect()) Send(*running->second);
        else Take(running)->Finish(code);
    }

    CURLM* const _multi = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
    std::mutex _mutex;
    std::vector<std::function<void()>> _actions;
    Running _running;    // for the thread alone
    // Places whose last request got no answer: the name may have led to the portal of a hotel's network, or into one
    // that was left. The next request looks it up anew, but not one that repeats the last at once: names can be slow.
    // For the thread alone.
    std::map<std::string, double> _silentSince;
    // Until then names are known to take long. So do answers on such a line, and another look-up would make the next
    // one later still: a request that ran out of time doesn't count as silence. For the thread alone.
    double _slowUntil = 0;
    bool _ending = false;    // for the thread alone
    std::thread _thread{[this] { Run(); }};
};

}    // namespace

void Start(std::int64_t id, Question question, std::shared_ptr<Progress> progress, std::function<void(Answer)> done) {
    WebThread::Get().Start(id, std::make_shared<Exchange>(std::move(question), std::move(progress), std::move(done)));
}

void Cancel(std::int64_t id) { WebThread::Get().End(id); }
void TimeOut(std::int64_t id) { WebThread::Get().End(id, timeoutError); }

}    // namespace engine::web
