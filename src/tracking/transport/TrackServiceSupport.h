#pragma once
#include "sdk_services/common/ServiceClientBase.h"
#include "tracking/calls/TrackCallArgs.h"
#include "tracking/model/TrackResults.h"

namespace Vantor::Orvik::Services::Track {

// What the two track services do alike.

inline constexpr const char* PreconditionFailedText = "Precondition failed";

template <class T> engine::Task<T> Answer(T result) { return engine::Task<T>::From(std::move(result)); }

inline ErrorInfoPointer ErrorOf(std::string message) { return std::make_shared<ErrorInfo<>>(std::move(message)); }

inline OptionalText KeshTextOf(const std::shared_ptr<Common::ServiceClientBase>& client) {
    const auto session = client ? client->Session() : nullptr;
    return session ? OptionalText(session->Kesh().ToString()) : std::nullopt;
}

inline OptionalText PlayerIdTextOf(const std::shared_ptr<Common::ServiceClientBase>& client) {
    const auto session = client ? client->Session() : nullptr;
    return session ? OptionalText(session->PlayerId().ToString()) : std::nullopt;
}

// The player of a message call is the one signed in, unless the caller names another.
inline std::optional<Pid>& OwnPlayerIn(MessageArgs& args) { return args.FromPlayerId; }
inline std::optional<Pid>& OwnPlayerIn(MessageClickArgs& args) { return args.TargetPlayerId; }

template <class Args> Args WithOwnPlayer(Args args, const Common::ServiceClientBase& client) {
    if (const auto session = client.Session(); session && !OwnPlayerIn(args)) OwnPlayerIn(args) = session->PlayerId();
    return args;
}

// Whether the members of a call or an event hold that key. Their values are never objects.
inline bool HasMember(const JsonFragment& members, std::string_view key) {
    const std::string_view text = members.ToString();
    for (auto at = text.find(key); at != text.npos; at = text.find(key, at + 1)) {
        // Inside a text a quote would follow a backslash.
        if (at > 0 && text[at - 1] == '"' && text.substr(at + key.size()).starts_with("\":")) return true;
    }
    return false;
}

}    // namespace Vantor::Orvik::Services::Track
