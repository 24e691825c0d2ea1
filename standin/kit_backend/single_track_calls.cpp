/*
 * Registers the calls under "track/" and answers each from the request's body alone. The lambdas
 * at the top are builders: `route` wraps an answer into a handler of the backend, the other two
 * make answers for a given member name. The handlers keep no state and share none, so calls may
 * come in any sequence.
 */
#include "standin/kit_backend/single_track_calls.h"

#include <nlohmann/json.hpp>

#include "standin/kit_backend/kit_backend.h"

namespace standin {

void RouteSingleTrackCalls(KitBackend& backend) {
    // A body without the members that an answer reads is refused with 400.
    const auto route = [&](const std::string& name, std::function<WebAnswer(const Json&)> answer) {
        // Handlers run after this function has returned, so each holds its own copy of `answer`.
        // The player's id is dropped.
        backend.Route("track/" + name,
                      [answer](const WebRequest& request, std::int64_t) { return answer(Json::parse(request.body)); });
    };
    // With "channel" as "a" and "kesh" as "7" the answer is "a-7". Both must be JSON texts: a
    // number makes get() throw, as a missing member does in at().
    const auto sendKeyFrom = [](const char* member) {
        return [member](const Json& body) {
            return WebAnswer::Text(200, body.at(member).get<std::string>() + "-" + body.at("kesh").get<std::string>());
        };
    };
    // One true for each element: three entries give three of them, an empty list gives an empty
    // one.
    const auto flagsFor = [](const char* list) {
        return [list](const Json& body) { return WebAnswer::Of(std::vector<bool>(body.at(list).size(), true)); };
    };

    // The element type is std::string because "log" + call can't add two plain character pointers.
    // "Visit" ends up at "track/logVisit".
    for (const std::string call : {"AppFriend",
                                   "Associate",
                                   "Auth",
                                   "Count",
                                   "CountDetail",
                                   "Demographic",
                                   "Economy",
                                   "EncryptAssociate",
                                   "GoodsPurchase",
                                   "GoodsUse",
                                   "Install",
                                   "InstallSendKey",
                                   "Language",
                                   "Level",
                                   "Message",
                                   "MessageClick",
                                   "MessageClickSendKey",
                                   "MessageSendKey",
                                   "Milestone",
                                   "NumFriends",
                                   "Payment",
                                   "Perf",
                                   "PreInstall",
                                   "PreinstallSendkey",
                                   "Session",
                                   "Social",
                                   "SocialNetworkTransition",
                                   "Uninstall",
                                   "UserAgent",
                                   "Visit",
                                   "VisitSendKey"})
        route("log" + call, [](const Json& body) {
            // A member of the wrong type gives false, a missing one throws. When the first test
            // fails, "clientId" isn't looked up at all.
            return WebAnswer::Of(body.at("clientDeviceTs").is_number() && body.at("clientId").is_string());
        });
    route("logMulti", flagsFor("data"));
    route("logMultiCount", flagsFor("logs"));
    route("logBatch", [](const Json& body) { return WebAnswer::Of({{"batches", body.at("batches").size()}}); });
    route("buildSendKey", sendKeyFrom("channel"));
    route("rebuildSendKey", sendKeyFrom("sendKeyOld"));
    for (const char* name : {"getAnalyticsFlow", "getSandboxAndAnalyticsFlow"})
        route(name, [](const Json&) {
            // The body isn't used here, but `route` has parsed it already, so broken JSON still
            // throws.
            return WebAnswer::Of({{"data", {{"analyticsFlow", "practice"}, {"isSandbox", true}}}});
        });
}

}    // namespace standin
