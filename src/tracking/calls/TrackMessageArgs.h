#pragma once
#include "tracking/calls/TrackArgs.h"

namespace Vantor::Orvik::Services::Track {

// The arguments of the calls about messages between players, and of the send keys that tie a click to its message.

struct MessageArgs {
    KeshList ToKeshList{};
    OptionalText Channel{}, SendKey{};
    OptionalText OverrideKey1{}, OverrideKey2{}, OverrideKey3{}, OverrideKey4{}, OverrideKey5{};
    OptionalTime OverrideFromTime{};
    OptionalInt OverrideExternalSendId{};
    Taxonomy OverrideTaxonomy{};
    std::optional<ClientId> OverrideToClientId{};
    OptionalInt OverrideToGameId{};
    std::optional<Snid> OverrideToSnid{};
    OptionalText Status{};
    std::optional<Pid> FromPlayerId{};
    PidList TargetPlayerIds{};
};

struct MessageSendKeyArgs {
    OptionalText SendKey{}, Status{};
    KeshList ToKeshList{};
    OptionalTime ClientDeviceTs{};
    PidList TargetPlayerIds{};
};

struct MessageClickArgs {
    OptionalText SendKey{}, OverrideChannel{};
    OptionalText OverrideKey1{}, OverrideKey2{}, OverrideKey3{}, OverrideKey4{}, OverrideKey5{};
    OptionalText ClickType1{}, ClickType2{}, ClickType3{};
    Taxonomy OverrideTaxonomy{};
    OptionalInt OverrideExternalSendId{};
    std::optional<Snid> OverrideFromSnid{};
    std::optional<Kesh> OverrideFromKesh{};
    std::optional<Snid> SendPrimarySnid{};
    std::optional<Kesh> SendPrimaryKesh{};
    OptionalTime ClientDeviceTs{};
    std::optional<Pid> TargetPlayerId{}, SendPlayerId{};
};

struct MessageClickSendKeyArgs {
    OptionalText SendKey{};
    OptionalText ClickType1{}, ClickType2{}, ClickType3{};
    std::optional<Snid> SendPrimarySnid{};
    std::optional<Kesh> SendPrimaryKesh{};
    OptionalTime ClientDeviceTs{};
};

struct BuildSendKeyArgs {
    OptionalText Channel{};
    Track::Taxonomy Taxonomy{};
    OptionalInt ExternalSendId{};
    std::optional<ClientId> FromClientId{}, ToClientId{};
    OptionalInt ToGameId{};
    std::optional<Snid> ToSnid{};
    std::optional<Kesh> ToKesh{};
    std::optional<Pid> FromPlayerId{}, TargetPlayerId{}, SendPlayerId{};
};

struct RebuildSendKeyArgs {
    OptionalText SendKeyOld{}, OverrideChannel{};
    Taxonomy OverrideTaxonomy{};
    OptionalInt OverrideExternalSendId{};
    OptionalText OverrideKey1{}, OverrideKey2{}, OverrideKey3{}, OverrideKey4{}, OverrideKey5{};
    OptionalBool SetNewSendTime{};
    std::optional<ClientId> OverrideFromClientId{}, OverrideToClientId{};
    OptionalInt OverrideToGameId{};
    std::optional<Snid> OverrideToSnid{};
    std::optional<Kesh> OverrideToKesh{};
    std::optional<Pid> OverrideFromPlayerId{}, OverrideTargetPlayerId{}, OverrideSendPlayerId{};
};

}    // namespace Vantor::Orvik::Services::Track
