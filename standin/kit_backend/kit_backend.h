#pragma once
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "standin/kit_backend/experiment_list.h"
#include "standin/web/web_server.h"

namespace standin {

struct KitBackendOptions {
    std::string appId = {};              // that requests must name; empty: the deployment's ProdVantorAppId
    std::string experimentsFile = {};    // see ExperimentList
    int port = 0;                        // 0: any free one
};

struct TrackedRecord {
    std::string batchUuid;
    int index = 0;
    std::string event;       // its "telvoEvent"
    std::string playerId;    // its own, or empty
    std::string json;        // the whole of it
    int arrivals = 1;

    std::string Member(const std::string& name) const;    // a text as it is, anything else as JSON; empty when absent
};

struct ExperimentEvent {
    std::int64_t kesh = 0;
    std::string experiment, type;
    std::map<std::string, std::string> attributes;
};

// The backend of the services kit: experiments, the privacy PIN, the remote log and tracking. Any thread.
class KitBackend {
public:
    // Gets the id of the session's player, or 0 when the application speaks for itself.
    using Handler = std::function<WebAnswer(const WebRequest&, std::int64_t kesh)>;

    explicit KitBackend(KitBackendOptions options = {}, Clockwork clockwork = {});

    std::string Address() const { return _server.Address() + "/"; }    // a client's ServicesBaseUrl
    const std::string& AppId() const { return _appId; }
    WebServer& Web() { return _server; }              // its requests and its faults
    void Route(std::string path, Handler handler);    // a POST end point; the headers are checked first

    std::string OpenSession(std::int64_t kesh, std::string token = "");    // returns the token; empty: a new one
    void ExpireSessions();                                                 // those that are open now

    void Assign(const std::string& experiment, Assignment assignment);
    void Unassign(const std::string& experiment);
    std::vector<ExperimentEvent> ExperimentEvents() const;

    std::string PinOf(std::int64_t kesh);    // always the same
    void DeletePlayer(std::int64_t kesh);    // his PIN is refused from now on

    // Those whose event begins with `event`, in order of first arrival. Each uuid and index counts once.
    std::vector<TrackedRecord> Tracked(const std::string& event = "") const;
    void ForgetRecords();    // and the events of experiments
    // Refuses single records, in an answer with status 200.
    void RefuseRecords(std::function<bool(const TrackedRecord&)> isRefused);

private:
    struct Session {
        std::int64_t kesh;
        bool isExpired = false;
    };

    WebAnswer Check(const WebRequest& request, const Handler& handler) const;
    WebAnswer PlayerOfToken(const WebRequest& request) const;
    WebAnswer Assignments(const WebRequest& request, std::int64_t kesh) const;
    WebAnswer LogExperimentEvents(const WebRequest& request, std::int64_t kesh);
    WebAnswer Pin(const WebRequest& request, std::int64_t kesh);
    WebAnswer Track(const WebRequest& request);
    void Keep(TrackedRecord record);

    const Clockwork _clockwork;
    const std::string _appId;
    std::map<std::string, Session> _sessions;    // by token
    ExperimentList _experiments;
    std::vector<ExperimentEvent> _experimentEvents;
    std::map<std::int64_t, std::string> _pins;
    std::set<std::int64_t> _deleted;
    std::deque<TrackedRecord> _tracked;
    std::map<std::pair<std::string, int>, TrackedRecord*> _trackedByIdentity;
    std::function<bool(const TrackedRecord&)> _isRefused;
    WebServer _server;
};

}    // namespace standin
