/*
 * Answers the HTTP calls of a client's backend kit from memory: sessions, log entries,
 * experiments, PINs and tracked events. Most routes are set up through Route, which puts Check in
 * front of the handler; Check settles who is asking and passes on his kesh, or 0 for a request
 * made as the app. Handlers read and fill the maps and lists that methods such as OpenSession,
 * Assign and Tracked set up or read from outside, and those methods take the clockwork's lock
 * first.
 */
#include "standin/kit_backend/kit_backend.h"

#include <nlohmann/json.hpp>
#include <random>

#include "engine/assets/deployment.h"
#include "standin/kit_backend/single_track_calls.h"
#include "standin/wire/digests.h"

namespace standin {
namespace {

// The status, category and message each appear more than once, in the body and in the HTTP status
// or headers, so that a client finds them in either place.
WebAnswer KitRefusal(int status, const std::string& category, const std::string& message) {
    const Json error{{"code", status}, {"category", category}, {"message", message}, {"details", ""}};
    WebAnswer answer = WebAnswer::Of({{"http_code", status}, {"status_code", status}, {"error_data", error}}, status);
    answer.headers = {{"ERROR-CATEGORY", category}, {"ERROR-MESSAGE", message}};
    return answer;
}

// In the body, status_code 0 means success, beside an http_code of 200.
WebAnswer KitData(const Json& data) { return WebAnswer::Of({{"http_code", 200}, {"status_code", 0}, {"data", data}}); }

// One status for each element of a batch. The entries themselves are among the server's requests.
WebAnswer AcceptLog(const WebRequest& request, std::int64_t) {
    const Json elements = Json::parse(request.body).value("data", Json::array());
    // This constructor repeats the object: three elements give an array of three statuses, and no
    // elements an empty array.
    return KitData(Json(elements.size(), Json{{"status_code", 0}}));
}

// No status is passed, so this goes out with the same HTTP status as KitData's answers. The error
// member in the body is what tells them apart.
WebAnswer UnknownKesh() {
    return WebAnswer::Of({{"error", {{"code", "KESH_NOT_FOUND"}, {"message", "Not the session's player"}}}});
}

// With a kesh of 0 the request was made as the app, and any player may be named. Otherwise the
// body must hold the kesh as text; the same number unquoted doesn't match.
bool NamesSessionPlayer(const Json& body, std::int64_t kesh) {
    return !kesh || body.at("kesh") == std::to_string(kesh);
}

// Assignments hands this text out and LogExperimentEvents expects it back, so both must build it
// here. Variant A of fortune_wheel_experiment gives "fortune_wheel_experiment/A".
std::string EventPayload(const std::string& experiment, const Assignment& assignment) {
    return experiment + "/" + assignment.variant;
}

// A record without an index or telvoEvent throws, which makes Track give up the whole request. A
// playerId that is absent or isn't text becomes empty.
TrackedRecord ReadTrackedRecord(const std::string& batchUuid, const Json& record) {
    const auto player = record.find("playerId");
    return {.batchUuid = batchUuid,
            .index = record.at("index"),
            .event = record.at("telvoEvent"),
            .playerId = player != record.end() && player->is_string() ? player->get<std::string>() : "",
            .json = record.dump()};
}

}    // namespace

// Text comes back without quotes, other values as JSON. An absent member and an empty text give
// the same result.
std::string TrackedRecord::Member(const std::string& name) const {
    const Json record = Json::parse(json);
    const auto member = record.find(name);
    if (member == record.end()) return "";
    return member->is_string() ? member->get<std::string>() : member->dump();
}

// The parameter is moved from, so the server must be built from the member _clockwork, which
// therefore has to be declared before it.
KitBackend::KitBackend(KitBackendOptions options, Clockwork clockwork)
    : _clockwork(std::move(clockwork))
    , _appId(options.appId.empty() ? engine::DeploymentValue("ProdVantorAppId") : options.appId)
    , _experiments(options.experimentsFile)
    , _server(_clockwork, options.port) {
    // Registered without Route, because this call carries its token in another form than Check
    // expects.
    _server.Route("GET", "session", std::bind_front(&KitBackend::PlayerOfToken, this));
    for (const char* path : {"log/v1/app/*/level/*", "log/v1/app/*/levels", "log/v1/app/*/perf/sn/*/client/*/metric/*",
                             "log/v1/app/*/perf/sn/*/client/*/metrics"})
        Route(path, AcceptLog);
    Route("optimize/v3/assignments", std::bind_front(&KitBackend::Assignments, this));
    Route("optimize/v3/events", std::bind_front(&KitBackend::LogExperimentEvents, this));
    Route("compliance/v1/apps/*/players/*/pin", std::bind_front(&KitBackend::Pin, this));
    // The session's player is ignored here, as each record brings its own playerId.
    Route("track/events", [this](const WebRequest& request, std::int64_t) { return Track(request); });
    RouteSingleTrackCalls(*this);
}

void KitBackend::Route(std::string path, Handler handler) {
    _server.Route("POST", std::move(path),
                  [this, handler = std::move(handler)](const WebRequest& request) { return Check(request, handler); });
}

WebAnswer KitBackend::Check(const WebRequest& request, const Handler& handler) const {
    constexpr std::string_view scheme = "token ";
    if (request.Header("app-id") != _appId) return KitRefusal(400, "dov.request.Invalid", "Unknown app-id");
    if (!WholeNumber(request.Header("client-id"))) return KitRefusal(400, "dov.request.Invalid", "No client-id");
    if (!request.body.empty() && !request.Header("content-type").starts_with("application/json"))
        return KitRefusal(415, "dov.request.Invalid", "The body must be JSON");
    // A request made as the app needs neither token nor network-id.
    if (request.Header("auth-type") == "app") return handler(request, 0);

    const std::string authorization = request.Header("authorization");
    // "token abc" looks up "abc". A header without the scheme counts as an unknown token.
    const auto session =
        authorization.starts_with(scheme) ? _sessions.find(authorization.substr(scheme.size())) : _sessions.end();
    if (session == _sessions.end()) return KitRefusal(403, "dov.auth.NetworkTokenInvalid", "Unknown token");
    // Expired sessions stay in the map so that the client gets this category and not the one for
    // an unknown token.
    if (session->second.isExpired) return KitRefusal(403, "dov.auth.Expired", "The session has expired");
    if (!WholeNumber(request.Header("network-id"))) return KitRefusal(400, "dov.request.Invalid", "No network-id");
    return handler(request, session->second.kesh);
}

// The login by token sends it without the word "token".
WebAnswer KitBackend::PlayerOfToken(const WebRequest& request) const {
    const auto session = _sessions.find(request.Header("authorization"));
    if (session == _sessions.end()) return KitRefusal(403, "dov.auth.NetworkTokenInvalid", "Unknown token");
    return WebAnswer::Of({{"playerId", session->second.kesh}});
}

std::string KitBackend::OpenSession(std::int64_t kesh, std::string token) {
    const auto lock = _clockwork.Lock();
    if (token.empty()) token = NewSecret();
    // A token used before now belongs to the new player, and its session starts afresh. Tokens
    // that the same player already has stay valid.
    _sessions.insert_or_assign(token, Session{kesh});
    return token;
}

void KitBackend::ExpireSessions() {
    const auto lock = _clockwork.Lock();
    for (auto& [token, session] : _sessions) session.isExpired = true;
}

void KitBackend::Assign(const std::string& experiment, Assignment assignment) {
    const auto lock = _clockwork.Lock();
    _experiments.Assign(experiment, std::move(assignment));
}

// Also hides an experiment that the file has.
void KitBackend::Unassign(const std::string& experiment) {
    const auto lock = _clockwork.Lock();
    _experiments.Assign(experiment, std::nullopt);
}

WebAnswer KitBackend::Assignments(const WebRequest& request, std::int64_t kesh) const {
    const Json body = Json::parse(request.body);
    if (!NamesSessionPlayer(body, kesh)) return UnknownKesh();
    // Worked out anew for each request, so a change to the file or an assignment shows in the next
    // answer.
    const auto current = _experiments.Current();
    Json data = Json::array();
    for (const Json& asked : body.at("assignments")) {
        const auto found = current.find(asked.at("experiment"));
        // An experiment that doesn't exist is left out of the answer, which can thus be shorter
        // than the question.
        if (found == current.end()) continue;
        const auto& [name, assignment] = *found;
        data.push_back({{"experiment", name},
                        {"variant", assignment.variant},
                        {"eventPayload", EventPayload(name, assignment)},
                        {"variables", assignment.variables}});
    }
    return KitData(data);
}

WebAnswer KitBackend::LogExperimentEvents(const WebRequest& request, std::int64_t kesh) {
    const Json body = Json::parse(request.body);
    if (!NamesSessionPlayer(body, kesh)) return UnknownKesh();
    const auto current = _experiments.Current();
    Json data = Json::array();
    for (const Json& event : body.at("events")) {
        const std::string name = event.at("experiment");
        const auto found = current.find(name);
        // Stays null for a good event. Every event gets an entry in the answer, in the order
        // asked, but those with an error aren't kept.
        const char* error = nullptr;
        if (found == current.end()) error = "EXPERIMENT_DOES_NOT_EXIST";
        else if (event.at("eventPayload") != EventPayload(name, found->second)) error = "INVALID_EVENT_PAYLOAD";
        data.push_back({{"experiment", name}, {"success", !error}});
        if (error) {
            data.back()["error"] = error;
            continue;
        }
        ExperimentEvent logged{kesh, name, event.at("type"), {}};
        // Absent attributes read as null, which isn't an object, so the event keeps an empty map.
        if (const Json attributes = event.value("attributes", Json()); attributes.is_object())
            attributes.get_to(logged.attributes);
        _experimentEvents.push_back(std::move(logged));
    }
    return KitData(data);
}

std::vector<ExperimentEvent> KitBackend::ExperimentEvents() const {
    const auto lock = _clockwork.Lock();
    return _experimentEvents;
}

// Long enough that a search for it in a log finds nothing by chance.
std::string KitBackend::PinOf(std::int64_t kesh) {
    const auto lock = _clockwork.Lock();
    // An empty entry means that no PIN has been drawn. Once drawn it stays, so Pin and callers of
    // this method get the same one for a player.
    std::string& pin = _pins[kesh];
    std::random_device system("/dev/urandom");    // the default one now and then led to the PIN 100000000
    if (pin.empty()) pin = std::to_string(std::uniform_int_distribution(100'000'000, 999'999'999)(system));
    return pin;
}

// Only marks the player: his sessions stay, and Pin answers 410 from then on.
void KitBackend::DeletePlayer(std::int64_t kesh) {
    const auto lock = _clockwork.Lock();
    _deleted.insert(kesh);
}

WebAnswer KitBackend::Pin(const WebRequest& request, std::int64_t kesh) {
    constexpr std::size_t appSegment = 3, playerSegment = 5;
    const std::vector<std::string> path = request.Segments();
    const auto player = WholeNumber(path[playerSegment]);
    // The app in the path must be ours, and the player must be the session's, unless the request
    // was made as the app.
    if (path[appSegment] != _appId || !player || (kesh && *player != kesh))
        return KitRefusal(403, "Compliance.Forbidden", "Not the session's player");
    if (_deleted.contains(*player)) return KitRefusal(410, "Compliance.Player.Deleted", "The player is deleted");
    return KitData({{"app_id", WholeNumber(_appId).value_or(0)}, {"player_id", *player}, {"pin", PinOf(*player)}});
}

// A request counts whole or not at all: everything is read before anything is kept.
WebAnswer KitBackend::Track(const WebRequest& request) {
    const Json body = Json::parse(request.body);
    std::vector<TrackedRecord> accepted;
    Json results = Json::array();
    for (const Json& batch : body.at("batches")) {
        const std::string uuid = batch.at("batchUuid");
        Json refused = Json::array();
        for (const Json& given : batch.at("records")) {
            // Reading can throw, and nothing has been stored by then, so a broken record late in
            // the request leaves no trace of the earlier ones.
            TrackedRecord record = ReadTrackedRecord(uuid, given);
            if (_isRefused && _isRefused(record))
                refused.push_back(
                    {{"index", record.index}, {"httpCode", 400}, {"errorCode", 1}, {"errorMsg", "Refused"}});
            else accepted.push_back(std::move(record));
        }
        // Only batches with a refusal are listed. If one record in the second of two batches is
        // refused, batches is 2 and batchResults has one entry.
        if (!refused.empty()) results.push_back({{"batchUuid", uuid}, {"httpCode", 200}, {"records", refused}});
    }
    for (TrackedRecord& record : accepted) Keep(std::move(record));
    Json answer{{"batches", body.at("batches").size()}};
    if (!results.empty()) answer["batchResults"] = results;
    return WebAnswer::Of(answer);
}

// A record is known by its batch and index. One that arrives again raises arrivals on the first
// copy, and its own content is dropped.
void KitBackend::Keep(TrackedRecord record) {
    TrackedRecord*& kept = _trackedByIdentity[{record.batchUuid, record.index}];
    // The map points into _tracked, so that container must leave its elements in place as it
    // grows.
    if (kept) ++kept->arrivals;
    else kept = &_tracked.emplace_back(std::move(record));
}

// Matches the start of the name, so an empty text returns all records. The result is a copy that
// later requests don't change.
std::vector<TrackedRecord> KitBackend::Tracked(const std::string& event) const {
    const auto lock = _clockwork.Lock();
    std::vector<TrackedRecord> records;
    for (const TrackedRecord& record : _tracked)
        if (record.event.starts_with(event)) records.push_back(record);
    return records;
}

// The pointers must go together with the records, or Keep would follow one to a record that is
// gone. Afterwards a repeated record counts as new. Sessions, PINs and deleted players remain.
void KitBackend::ForgetRecords() {
    const auto lock = _clockwork.Lock();
    _trackedByIdentity.clear();
    _tracked.clear();
    _experimentEvents.clear();
}

// Applies to records that arrive from now on; an empty function accepts them all. Refused records
// aren't stored, so they are judged afresh when sent again.
void KitBackend::RefuseRecords(std::function<bool(const TrackedRecord&)> isRefused) {
    const auto lock = _clockwork.Lock();
    _isRefused = std::move(isRefused);
}

}    // namespace standin
