/*
 * Registers a native object whose methods work on one shared State. Most asynchronous calls go the
 * same way: AnswerByScript takes an outcome from the script, and on the main thread the matching
 * work changes or reads the State and its JSON reaches the listener as a result object. Simple
 * questions and logging out are handled at once and use up no script entry. Logging in fills the
 * access token, on which isLoggedIn and getCurrentAccessToken depend.
 */
#include "standin/social/facebook_sdk.h"

#include <algorithm>
#include <functional>
#include <nlohmann/json.hpp>

#include "engine/device/bridge.h"
#include "standin/social/facebook_token.h"
#include "standin/wire/json.h"

namespace standin {
namespace {

using engine::NativeLink;
using engine::NativeObject;
using SdkState = FacebookSdk::State;
using Texts = std::vector<std::string>;

constexpr char FacebookClass[] = "FacebookSdk";

// The answer's JSON travels as text in rawResult, beside the fields for error and cancellation. An
// empty error means that there was none.
NativeLink MakeSdkResult(const std::string& rawResult, bool cancelled = false, const std::string& error = {}) {
    const NativeObject::Fields fields{{"error", error}, {"cancelled", cancelled}, {"rawResult", rawResult}};
    return std::make_shared<NativeObject>(NativeObject::Methods(), fields);
}

// Does the work in the next frame and tells the listener, unless the script has another outcome.
void AnswerByScript(const std::shared_ptr<SdkState>& state, const NativeLink& listener,
                    std::function<Json(SdkState&)> work) {
    using enum FacebookSdk::Outcome;
    // The outcome is taken during the call and not in the posted work, so several calls in one
    // frame get theirs in the order they were made. With an empty script each call is Done.
    const auto outcome = state->script.empty() ? Done : state->script.front();
    if (!state->script.empty()) state->script.pop_front();
    // The work runs only for Done; after the other outcomes the State is as before. NoResult
    // matches no line below, so the listener is called with null.
    engine::mainThread.Post([=] {
        NativeLink result;
        if (outcome == Done) result = MakeSdkResult(work(*state).dump());
        if (outcome == Cancelled) result = MakeSdkResult(R"({"cancelled":true})", /*cancelled=*/true);
        if (outcome == Failed) result = MakeSdkResult("", /*cancelled=*/false, "The service is unavailable");
        listener->Call("onResult", result);
    });
}

Json Initialize(SdkState& state) {
    state.isInitialized = true;
    return Json::object();
}

Json LogIn(SdkState& state, const Texts& permissions) {
    state.accessToken = FacebookToken(state.account.Name());
    // Declined permissions are left out silently: the login itself still succeeds, and the caller
    // finds out from the permissions of the access token.
    for (const std::string& permission : permissions)
        if (!std::ranges::count(state.declinedPermissions, permission)) state.permissions.push_back(permission);
    // The id goes out as text, here as in the graph's entries.
    return {{"access_token", state.accessToken}, {"user_id", std::to_string(state.account.id)}};
}

Json GraphEntry(const FacebookSdk::Person& person) {
    return {{"id", std::to_string(person.id)}, {"name", person.Name()}};
}

Json AskGraph(const SdkState& state, const std::string& query) {
    // Only the start of the query counts: "me/friends?limit=2" gives the whole list of friends,
    // and whatever else is asked gives the profile.
    if (query.starts_with("me/friends")) {
        Json friends = Json::array();
        for (const auto& person : state.friends) friends.push_back(GraphEntry(person));
        return {{"data", friends}};
    }
    Json profile = GraphEntry(state.account);
    profile["first_name"] = state.account.firstName;
    profile["last_name"] = state.account.lastName;
    profile["email"] = "practice@example.com";
    // Without a currency the whole payment entry is missing, not just empty.
    if (!state.currency.empty()) profile["payment_mobile_pricepoints"]["user_currency"] = state.currency;
    return profile;
}

NativeLink AccessTokenOf(const SdkState& state) {
    // Null tells the caller that nobody is logged in.
    if (state.accessToken.empty()) return nullptr;
    const NativeObject::Fields fields{
        {"token", state.accessToken}, {"userId", std::to_string(state.account.id)}, {"permissions", state.permissions}};
    return std::make_shared<NativeObject>(NativeObject::Methods(), fields);
}

}    // namespace

FacebookSdk::FacebookSdk() {
    // The lambdas hold the State itself and not this object, so work that is already posted can
    // still finish after the destructor has run.
    const auto state = _state;
    const auto logIn = [state](const Texts& permissions, const NativeLink& listener) {
        AnswerByScript(state, listener, [permissions](State& now) { return LogIn(now, permissions); });
    };
    const auto logOut = [state] {
        // Clearing the token is what logs out; the permissions go too, or the next login would add
        // to the old ones.
        state->accessToken.clear();
        state->permissions.clear();
    };
    const auto graphGet = [state](const std::string& query, const NativeLink& listener) {
        AnswerByScript(state, listener, [query](State& now) { return AskGraph(now, query); });
    };
    const auto appRequest = [state](const std::string&, const Texts& to, const std::string&,
                                    const NativeLink& listener) {
        // The receivers are returned as they came, without a look at the list of friends.
        AnswerByScript(state, listener, [to](State&) { return Json{{"request", "practice-request"}, {"to", to}}; });
    };
    const auto canvasPay = [state](const std::string&, const std::string&, int, const std::string&,
                                   const NativeLink& listener) {
        // The text must be valid JSON, or parse throws. A "cancelled" inside it stays in
        // rawResult; the result's own cancelled field is set by the script's outcome alone.
        AnswerByScript(state, listener, [](State& now) { return Json::parse(now.paymentResult); });
    };
    const NativeObject::Methods methods{
        {"isInitialized", [state] { return state->isInitialized; }},
        {"initialize", [state](const NativeLink& listener) { AnswerByScript(state, listener, Initialize); }},
        {"activateApp", [state] { ++state->activations; }},
        {"isLoggedIn", [state] { return !state->accessToken.empty(); }},
        {"getCurrentAccessToken", [state] { return AccessTokenOf(*state); }},
        {"logInWithReadPermissions", logIn},
        {"logOut", logOut},
        {"graphGet", graphGet},
        {"appRequest", appRequest},
        {"canvasPay", canvasPay}};
    engine::RegisterNative(FacebookClass, std::make_shared<NativeObject>(methods));
}

// Takes the name out of the bridge again, so that later lookups don't find this SDK.
FacebookSdk::~FacebookSdk() { engine::RegisterNative(FacebookClass, nullptr); }

}    // namespace standin
