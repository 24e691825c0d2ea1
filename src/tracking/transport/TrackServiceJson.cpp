/*
 * Turns single track calls, send-key requests and analytics-flow requests into posts to the
 * service client and hands the replies to TrackReplies. A call passes from LogCall through
 * PassesOwnChecks to SendCall, which writes the call's members, adds the identity and leaves it to
 * Post to close the object and send it. Send keys take a similar path with a writer of their own.
 * The requests run inside Guarded, so a refused check or an exception on the way comes back as a
 * failed result and not as a throw.
 */
#include "tracking/transport/TrackServiceJson.h"

#include "core_runtime/results/MultiPreconditions.h"
#include "core_runtime/tasks/QueloExtensions.h"
#include "sdk_services/replies/ServiceUtils.h"
#include "tracking/calls/TrackServiceConstants.h"
#include "tracking/transport/TrackReplies.h"
#include "tracking/transport/TrackServiceSupport.h"

namespace Vantor::Orvik::Services::Track {

namespace Key = TrackServiceConstants;
using Core::Tasks::QueloExtensions::CallbackOrForwardErrors;

namespace {

// A refusal carries no data of the call, so one finished task, built on first use, serves them
// all.
const engine::Task<Result<>>& CallPreconditionFailedTask() {
    static const auto task = Answer(Result<>(ErrorOf(PreconditionFailedText)));
    return task;
}

// For these four, PassesOwnChecks asks for user auth and nothing else. A new message API has to be
// added here to get that check.
bool IsAboutAMessage(const TrackApi& api) {
    return api == TrackApi::LogMessage || api == TrackApi::LogMessageSendKey || api == TrackApi::LogMessageClick ||
           api == TrackApi::LogMessageClickSendKey;
}

}    // namespace

TrackServiceJson::TrackServiceJson(Setup setup) : _setup(std::move(setup)) {
    Core::ErrorHandling::MultiPreconditions checks;
    // The checks read _setup because the argument has been moved from.
    checks.NotNull(_setup.ServiceClient, "serviceClient");
    checks.NotNull(_setup.AppLoadIdProvider, "appLoadIdProvider");
    checks.NotNull(_setup.Hooks, "trackHooks");
    checks.NotNull(_setup.DeviceInfo, "deviceInfo");
    // A null collaborator doesn't throw here. The flag makes Guarded fail each request, and the
    // app-load id methods give nothing.
    _isUsable = checks.IsSuccessful();

    auto& strategy = _setup.StandardPropsStrategy;
    if (!strategy) strategy = std::make_shared<Draft5StandardPropsStrategy>(_setup.ServiceClient, _setup.DeviceInfo);
    // This compares the exact type, so a class derived from Draft4StandardPropsStrategy gives
    // false. The dereference needs the default set just above.
    _isThisDraft4Strategy = typeid(*strategy) == typeid(Draft4StandardPropsStrategy);
}

// The outer object of the body must still be open, since the app-load id goes in as its last
// member. Callers must not write to the body afterwards.
engine::Task<Common::TextResult> TrackServiceJson::Post(const std::string& path, JsonFragment& body) {
    TrackUtils::PutIfSet(body, Key::AppLoadId, CurrentAppLoadId(), TrackUtils::AsText);
    body.ObjectEnd();
    return Common::ServiceUtils::CallbackDisposeRequestOnSuccess(
        _setup.ServiceClient->RequestString(path, Core::Net::WebMethod::Post, body.ToString()));
}

bool TrackServiceJson::HasSession() const {
    return Core::ErrorHandling::Preconditions::NotNull(_setup.ServiceClient->Session(), "serviceClient.Session");
}

// The checks come before the hook, so a call they refuse isn't counted, while one that fails later
// in SendCall is. WithOwnPlayer fills in the player on a copy, so the caller's arguments stay as
// they were.
engine::Task<Result<>> TrackServiceJson::LogCall(const TrackCallArgs& call) {
    return Guarded(
        [&] {
            if (!PassesOwnChecks(call)) return CallPreconditionFailedTask();
            _setup.Hooks->RaiseTrackCallsGenerated(call.Api().TrackType);
            const auto& client = *_setup.ServiceClient;
            if (call.Api() == TrackApi::LogMessage) return SendCall(WithOwnPlayer(call.As<MessageArgs>(), client));
            if (call.Api() == TrackApi::LogMessageClick)
                return SendCall(WithOwnPlayer(call.As<MessageClickArgs>(), client));
            return SendCall(call);
        },
        [] { return Result<>(ErrorOf(ServiceExceptionText)); });
}

bool TrackServiceJson::PassesOwnChecks(const TrackCallArgs& call) const {
    Core::ErrorHandling::MultiPreconditions checks;
    if (IsAboutAMessage(call.Api()))
        return checks.True(_setup.ServiceClient->HasUserAuth(), "serviceClient.HasUserAuth");
    if (call.Api() == TrackApi::LogSocialNetworkTransition) return HasSession();
    if (call.Api() != TrackApi::LogAuth) return true;
    // The session is checked first and the answer kept, so that a missing session doesn't hide a
    // missing field: with neither a session nor an AuthFlow, both checks still run.
    const bool hasSession = HasSession();
    checks.NotNull(call.As<AuthArgs>().AuthFlow, "authFlow");
    checks.NotNull(call.As<AuthArgs>().SessionId, "sessionId");
    return hasSession && checks.IsSuccessful();
}

engine::Task<Result<>> TrackServiceJson::SendCall(const TrackCallArgs& call) {
    JsonFragment body;
    body.ObjectBegin();
    // The call's members must be in the body before the identity, because WriteIdentity searches
    // the body for keys it may not repeat.
    if (!call.Write(body)) return CallPreconditionFailedTask();
    if (!WriteIdentity(body, call.Api())) return Answer(Result<>(ErrorOf(NoSessionText)));
    return CallbackOrForwardErrors(Post(call.Api().Path(), body),
                                   [](const auto& reply) { return TrackReplies::ExtractCallResult(reply.Result()); });
}

// The first three APIs take a fixed list of ids and can't give false, as a lost session makes
// WriteOwnIds throw. The others depend on the strategy, whose refusal ends the call with
// NoSessionText. For example, a body that holds Key::Kesh but not Key::OverrideSnid passes true,
// then false, to the strategy.
bool TrackServiceJson::WriteIdentity(JsonFragment& body, const TrackApi& api) const {
    if (api == TrackApi::LogMessageSendKey) {
        WriteOwnIds(body, {Key::ClientId, Key::FromPrimarySn, Key::FromPrimaryKesh, Key::OverrideSnid});
    } else if (api == TrackApi::LogMessage) {
        WriteOwnIds(body, {Key::Kesh, Key::ClientId, Key::OverrideSnid, Key::FromPrimarySn, Key::FromPrimaryKesh});
    } else if (api == TrackApi::LogMessageClick) {
        WriteOwnIds(body, {Key::OverrideSnid, Key::Kesh, Key::ClientId, Key::TargetPrimarySn, Key::TargetPrimaryKesh});
    } else {
        // An association may name a network and a user itself, and no key may stand twice.
        if (!_setup.StandardPropsStrategy->Write(body, !HasMember(body, Key::OverrideSnid),
                                                 !HasMember(body, Key::Kesh)))
            return false;
        if (api == TrackApi::LogMessageClickSendKey) WriteOwnIds(body, {Key::TargetPrimarySn, Key::TargetPrimaryKesh});
    }
    return true;
}

void TrackServiceJson::WriteOwnIds(JsonFragment& body, std::initializer_list<std::string_view> keys) const {
    using TrackUtils::AsText, TrackUtils::PutIfSet;
    // One session is held for the whole loop, so the ids in a body can't come from two sign-ins.
    // The throw below ends in Guarded as a failed result.
    const auto session = _setup.ServiceClient->Session();
    if (!session) throw std::logic_error(NoSessionText);    // another thread has signed out since the check
    for (const std::string_view key : keys) {
        // The last two branches take any key not named before them, which for the present callers
        // is just Key::Kesh: it gets the player id if the session has one, else the Kesh. A new
        // key needs its own branch above those two.
        if (key == Key::ClientId) PutIfSet(body, key, _setup.DeviceInfo->ClientId(), AsText);
        else if (key == Key::OverrideSnid) PutIfSet(body, key, Snid::Vantor, AsText);
        else if (key == Key::FromPrimarySn || key == Key::TargetPrimarySn) PutIfSet(body, key, session->Snid());
        else if (key == Key::FromPrimaryKesh || key == Key::TargetPrimaryKesh) PutIfSet(body, key, session->Kesh());
        else if (session->HasPlayerId()) PutIfSet(body, key, session->PlayerId(), AsText);
        else PutIfSet(body, key, session->Kesh(), AsText);
    }
}

// Guarded runs the writer before this method returns, so the lambda may hold args by reference.
engine::Task<SendKeyResult> TrackServiceJson::BuildSendKey(const BuildSendKeyArgs& args) {
    return RequestSendKey("/track/buildSendKey", "BuildSendKey",
                          [&](JsonFragment& body) { return TrackUtils::WriteBuildSendKey(body, args); });
}

engine::Task<SendKeyResult> TrackServiceJson::RebuildSendKey(const RebuildSendKeyArgs& args) {
    return RequestSendKey("/track/rebuildSendKey", "RebuildSendKey",
                          [&](JsonFragment& body) { return TrackUtils::WriteRebuildSendKey(body, args); });
}

engine::Task<SendKeyResult> TrackServiceJson::RequestSendKey(const std::string& path, const std::string& operation,
                                                             const std::function<bool(JsonFragment&)>& write) {
    return Guarded(
        [&] {
            if (!HasSession()) return Answer(SendKeyResult(ErrorOf(PreconditionFailedText)));
            JsonFragment body;
            body.ObjectBegin();
            // The operation serves only to name the failure, as in "Precondition failed when
            // creating BuildSendKey". Nothing has been posted yet.
            if (!write(body)) return Answer(SendKeyResult(ErrorOf("Precondition failed when creating " + operation)));
            WriteOwnIds(body, {Key::Kesh, Key::ClientId});
            return CallbackOrForwardErrors(
                Post(path, body), [](const auto& reply) { return TrackReplies::ExtractSendKeyResult(reply.Result()); });
        },
        [] { return SendKeyResult(ErrorOf(ServiceExceptionText)); });
}

engine::Task<AnalyticsFlowResult> TrackServiceJson::GetAnalyticsFlow(const std::string& appId) {
    return RequestAnalyticsFlow("/track/getAnalyticsFlow", appId);
}

engine::Task<AnalyticsFlowResult> TrackServiceJson::GetSandboxAndAnalyticsFlow(const std::string& appId) {
    return RequestAnalyticsFlow("/track/getSandboxAndAnalyticsFlow", appId);
}

engine::Task<AnalyticsFlowResult> TrackServiceJson::RequestAnalyticsFlow(const std::string& path,
                                                                         const std::string& appId) {
    return Guarded(
        [&] {
            if (!HasSession()) return Answer(AnalyticsFlowResult(ErrorOf(PreconditionFailedText)));
            const engine::ValueMap parameters{{std::string(Key::AppId), appId}};
            // This goes to the client directly and not through Post, so the parameters hold the
            // app id but no app-load id.
            const auto request = _setup.ServiceClient->RequestJson(path, Core::Net::WebMethod::Post, parameters);
            return CallbackOrForwardErrors(
                Common::ServiceUtils::CallbackDisposeRequestOnSuccess(request),
                [](const auto& reply) { return TrackReplies::ExtractAnalyticsFlowResult(reply.Result()); });
        },
        [] { return AnalyticsFlowResult(ErrorOf(ServiceExceptionText)); });
}

// The flag is read before the provider is touched, since the provider may be the collaborator that
// is null. The same holds for the three methods below.
OptionalLong TrackServiceJson::AppLoadId() {
    return _isUsable ? _setup.AppLoadIdProvider->ColdAppLoadId(*this) : std::nullopt;
}

OptionalLong TrackServiceJson::CurrentAppLoadId() {
    return _isUsable ? _setup.AppLoadIdProvider->CurrentAppLoadId(*this) : std::nullopt;
}

OptionalLong TrackServiceJson::InitializeAppLoadId(std::string_view action, bool analyticsTriggered) {
    return _isUsable ? _setup.AppLoadIdProvider->InitializeAppLoadId(*this, action, analyticsTriggered) : std::nullopt;
}

OptionalLong TrackServiceJson::RefreshAppLoadId(std::string_view action, bool analyticsTriggered) {
    return _isUsable ? _setup.AppLoadIdProvider->RefreshAppLoadId(*this, action, analyticsTriggered) : std::nullopt;
}

// These two don't need _isUsable: the helpers check the client for null themselves, so they still
// answer when some other collaborator is missing.
OptionalText TrackServiceJson::CurrentKesh() const { return KeshTextOf(_setup.ServiceClient); }
OptionalText TrackServiceJson::CurrentPlayerId() const { return PlayerIdTextOf(_setup.ServiceClient); }

}    // namespace Vantor::Orvik::Services::Track
