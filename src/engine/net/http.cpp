#include "engine/net/http.h"

#include <map>
#include <mutex>

#include "engine/async/pool.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"
#include "engine/net/web_thread.h"

namespace engine {

static std::string trustedCertificates;

namespace {

// Answers that arrive before the same frame are handed over in the order of their requests, so that tests run the same
// each time.
class ArrivedAnswers {
public:
    static void Post(std::int64_t id, std::function<void()> handOver) {
        static ArrivedAnswers& arrived = *new ArrivedAnswers;    // never freed: the web thread may outlast the globals
        const auto action = std::make_shared<std::function<void()>>(std::move(handOver));
        {
            std::lock_guard lock(arrived._mutex);
            arrived._waiting[id] = action;
        }
        mainThread.Post([id, action] {
            while (const auto first = arrived.TakeFirstUpTo(id)) (*first)();
        });
    }

private:
    std::shared_ptr<std::function<void()>> TakeFirstUpTo(std::int64_t id) {
        std::lock_guard lock(_mutex);
        while (!_waiting.empty() && _waiting.begin()->first <= id)
            if (auto action = _waiting.extract(_waiting.begin()).mapped().lock()) return action;
        return nullptr;
    }

    std::mutex _mutex;
    std::map<std::int64_t, std::weak_ptr<std::function<void()>>> _waiting;    // the posted actions own them
};

}    // namespace

struct HttpRequest::Transfer {
    web::Question question;
    int timeout = 0;
    std::int64_t id = 0;    // 0 before the start
    bool done = false;
    std::optional<TaskSource<>> source{std::in_place};    // none once disposed of
    web::Answer answer;
    web::Progress progress;
    PoolTimer timer;
};

HttpRequest::HttpRequest(std::string method, std::string address) : _transfer(std::make_shared<Transfer>()) {
    _transfer->question.method = std::move(method);
    _transfer->question.address = std::move(address);
}

void HttpRequest::SetHeader(std::string_view name, std::string_view value) {
    constexpr std::string_view breaks("\r\n\0", 3), notInNames("\r\n\0:; ", 6);
    web::Question& question = _transfer->question;
    if (name.empty() || name.find_first_of(notInNames) != name.npos || value.find_first_of(breaks) != value.npos)
        question.fault = "-1000, a header can't be written";
    std::erase_if(question.headers, [&](const auto& header) { return EqualsIgnoringCase(header.first, name); });
    question.headers.emplace_back(name, value);
}

void HttpRequest::SetBody(Bytes body) { _transfer->question.body = std::move(body); }

void HttpRequest::SetForm(const std::vector<std::pair<std::string, std::string>>& fields) {
    SetBody(ToBytes(EncodeForm(fields)));
    SetHeader("Content-Type", "application/x-www-form-urlencoded");
}

void HttpRequest::SetTimeout(int seconds) { _transfer->timeout = seconds; }
void HttpRequest::AllowPlainHttp() { _transfer->question.plainHttp = true; }
void HttpRequest::SetLimit(std::size_t bytes) { _transfer->question.limit = bytes; }

Task<> HttpRequest::Send() {
    static std::int64_t lastId = 0;
    Transfer& transfer = *_transfer;
    if (!transfer.source) return Task<>::Cancelled();
    const Task<> task = transfer.source->Task();
    if (transfer.id) return task;
    transfer.id = ++lastId;
    transfer.question.certificates = trustedCertificates;

    const std::shared_ptr<web::Progress> progress(_transfer, &transfer.progress);
    web::Start(transfer.id, std::move(transfer.question), progress, [transfer = _transfer](web::Answer answer) {
        ArrivedAnswers::Post(transfer->id, [transfer, answer = std::move(answer)]() mutable {
            transfer->timer.Stop();
            if (!transfer->source) return;
            transfer->answer = std::move(answer);
            transfer->done = true;
            transfer->source->SetResult();
        });
    });
    // Callers compare with their own clock whether more than that time has passed, so it is a moment longer.
    if (transfer.timeout > 0)
        transfer.timer = PoolTimer(TimeSpan::FromMilliseconds(transfer.timeout * 1000.0 + 10),
                                   [id = transfer.id] { web::TimeOut(id); });
    return task;
}

bool HttpRequest::IsDone() const { return _transfer->done; }
int HttpRequest::Status() const { return _transfer->answer.status; }
std::optional<std::string> HttpRequest::Error() const { return _transfer->answer.error; }
const web::HeaderList& HttpRequest::Headers() const { return _transfer->answer.headers; }

std::optional<std::string> HttpRequest::Header(std::string_view name) const {
    for (const auto& [key, value] : Headers())
        if (EqualsIgnoringCase(key, name)) return value;
    return {};
}

const Bytes& HttpRequest::Body() const { return _transfer->answer.body; }
std::string HttpRequest::Text() const { return RepairUtf8(ToText(Body())); }
float HttpRequest::UploadProgress() const { return _transfer->progress.up; }
float HttpRequest::DownloadProgress() const { return _transfer->progress.down; }

void HttpRequest::Dispose() {
    const auto transfer = _transfer;    // letting go of the source may free whoever holds this request
    if (transfer->id && !transfer->done) web::Cancel(transfer->id);
    transfer->timer.Stop();
    const auto source = std::exchange(transfer->source, {});
}

void TrustCertificates(const std::string& pemFile) { trustedCertificates = pemFile; }
const std::string& TrustedCertificates() { return trustedCertificates; }

}    // namespace engine
