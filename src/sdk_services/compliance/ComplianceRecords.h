/*
 * Declares the two records that a PIN request can end in, the generated PIN or an error, with
 * their JSON keys. They are plain values: defaults stand in for whatever the JSON lacks, and
 * comparison goes field by field. A new field joins operator== by itself, but has to be added by
 * hand to Parse, ToJson and GetHashCode.
 */
#pragma once
#include <optional>
#include <string>

#include "core_runtime/json/JsonFragment.h"
#include "core_runtime/json/JsonReader.h"
#include "sdk_services/common/Identifiers.h"

namespace Vantor::Orvik::Services::Compliance {

using Common::Pid;

// PlayerDeleted is the one value that parsing can recognise in a reply; Precondition is set on the
// client, when a request is refused before it is sent.
enum class ComplianceServiceErrorCategory : std::int32_t { Unknown, Precondition, PlayerDeleted };

// In both records Parse returns null if the reader is null or isn't at an object, and throws for a broken object.

struct ComplianceErrorData {
    static constexpr const char *JsonKeyCode = "code", *JsonKeyCategory = "category", *JsonKeyMessage = "message",
                                *JsonKeyDetails = "details";

    std::int32_t Code = 0;
    ComplianceServiceErrorCategory Category = ComplianceServiceErrorCategory::Unknown;
    // An absent text and an empty one are different values, and operator== tells them apart.
    std::optional<std::string> Message = {}, Details = {};

    static std::optional<ComplianceErrorData> Parse(Core::JsonUtil::JsonReader* reader);
    static std::optional<ComplianceErrorData> Parse(const std::string& text);
    void ToJson(Core::JsonUtil::JsonFragment& fragment) const;
    Core::JsonUtil::JsonFragment ToJson(bool prettyPrint = false) const;
    std::string ToString(bool prettyPrint = false) const { return ToJson(prettyPrint).ToString(); }
    std::int32_t GetHashCode() const;
    friend bool operator==(const ComplianceErrorData&, const ComplianceErrorData&) = default;
};

struct PlayerGeneratePinResponse {
    static constexpr const char *JsonKeyAppId = "app_id", *JsonKeyPlayerId = "player_id", *JsonKeyPin = "pin";

    std::int32_t AppId = 0;
    Pid PlayerId = {};
    // Parse accepts an object without a PIN, so whoever needs one has to check for null and for an
    // empty text.
    std::optional<std::string> Pin = {};

    static std::optional<PlayerGeneratePinResponse> Parse(Core::JsonUtil::JsonReader* reader);
    static std::optional<PlayerGeneratePinResponse> Parse(const std::string& text);
    void ToJson(Core::JsonUtil::JsonFragment& fragment) const;
    Core::JsonUtil::JsonFragment ToJson(bool prettyPrint = false) const;
    // With the PIN: not for logs.
    std::string ToString(bool prettyPrint = false) const { return ToJson(prettyPrint).ToString(); }
    std::int32_t GetHashCode() const;
    friend bool operator==(const PlayerGeneratePinResponse&, const PlayerGeneratePinResponse&) = default;
};

}    // namespace Vantor::Orvik::Services::Compliance
