/*
 * Turns the two compliance records into JSON and back, and hashes them. Parsing from text goes
 * through RecordOfText to the overload that takes a reader, and writing goes through FragmentOf to
 * the overload that takes a fragment, so a record's keys are handled in one parser and one writer.
 * A key that is missing leaves the field's default, and a parser succeeds even if none of its keys
 * are there.
 */
#include "sdk_services/compliance/ComplianceRecords.h"

#include "sdk_services/replies/VantorServiceResponse.h"

namespace Vantor::Orvik::Services::Compliance {

using Core::JsonUtil::JsonFragment;
using Core::JsonUtil::JsonReader;

namespace {

constexpr std::string_view playerDeletedCategory = "Compliance.Player.Deleted";    // the only category with a text

std::optional<std::string> ReadText(JsonReader& reader) {
    const auto text = reader.ReadString();
    return text ? std::optional(text->ToString()) : std::nullopt;
}

// An absent text counts as 0. std::hash may differ between standard libraries, so these values are
// for use inside the running program and not for storing or sending.
std::int32_t HashOfText(const std::optional<std::string>& text) {
    return text ? static_cast<std::int32_t>(std::hash<std::string>()(*text)) : 0;
}

// Order matters, since the running value is multiplied before each hash is mixed in: {1, 2} gives
// 1, then (1 * 397) ^ 2 = 399, while {2, 1} gives 2, then 794 ^ 1 = 795. The arithmetic is
// unsigned because overflow then wraps, where signed overflow would be undefined.
std::int32_t FoldHashes(std::initializer_list<std::int32_t> hashes) {
    constexpr std::uint32_t factor = 397;
    std::uint32_t folded = 0;
    for (const std::int32_t hash : hashes) folded = (folded * factor) ^ static_cast<std::uint32_t>(hash);
    return static_cast<std::int32_t>(folded);
}

template <class Record> std::optional<Record> RecordOfText(const std::string& text) {
    JsonReader reader(text);
    return Record::Parse(&reader);
}

template <class Record> JsonFragment FragmentOf(const Record& record, bool prettyPrint) {
    JsonFragment fragment(prettyPrint);
    record.ToJson(fragment);
    return fragment;
}

}    // namespace

std::optional<ComplianceErrorData> ComplianceErrorData::Parse(JsonReader* reader) {
    using enum ComplianceServiceErrorCategory;
    if (!Common::EnterObject(reader)) return {};
    ComplianceErrorData error;
    // A repeated key overwrites the earlier value. A category that is absent, null or any text but
    // the known one becomes Unknown, and the value of an unknown key has to be consumed before the
    // next key can be read.
    while (const auto key = reader->ReadKey()) {
        if (*key == JsonKeyCode) error.Code = reader->ReadInt().value_or(0);
        else if (*key == JsonKeyCategory)
            error.Category = ReadText(*reader) == playerDeletedCategory ? PlayerDeleted : Unknown;
        else if (*key == JsonKeyMessage) error.Message = ReadText(*reader);
        else if (*key == JsonKeyDetails) error.Details = ReadText(*reader);
        else reader->IgnoreObject();
    }
    return error;
}

std::optional<ComplianceErrorData> ComplianceErrorData::Parse(const std::string& text) {
    return RecordOfText<ComplianceErrorData>(text);
}

void ComplianceErrorData::ToJson(JsonFragment& fragment) const {
    fragment.ObjectBegin();
    fragment.Put(JsonKeyCode, Code);
    // Unknown and Precondition have no text, so the key is left out for them and both read back as
    // Unknown.
    if (Category == ComplianceServiceErrorCategory::PlayerDeleted) fragment.Put(JsonKeyCategory, playerDeletedCategory);
    fragment.Put(JsonKeyMessage, Message);
    fragment.Put(JsonKeyDetails, Details);
    fragment.ObjectEnd();
}

JsonFragment ComplianceErrorData::ToJson(bool prettyPrint) const { return FragmentOf(*this, prettyPrint); }

std::int32_t ComplianceErrorData::GetHashCode() const {
    return FoldHashes({Code, static_cast<std::int32_t>(Category), HashOfText(Message), HashOfText(Details)});
}

std::optional<PlayerGeneratePinResponse> PlayerGeneratePinResponse::Parse(JsonReader* reader) {
    if (!Common::EnterObject(reader)) return {};
    PlayerGeneratePinResponse response;
    // The test for the player id is negated so that the last branch can read the number and check
    // it in one step. If no number comes back, PlayerId keeps what it had.
    while (const auto key = reader->ReadKey()) {
        if (*key == JsonKeyAppId) response.AppId = reader->ReadInt().value_or(0);
        else if (*key == JsonKeyPin) response.Pin = ReadText(*reader);
        else if (*key != JsonKeyPlayerId) reader->IgnoreObject();
        else if (const auto playerId = reader->ReadLong()) response.PlayerId = Pid(*playerId);
    }
    return response;
}

std::optional<PlayerGeneratePinResponse> PlayerGeneratePinResponse::Parse(const std::string& text) {
    return RecordOfText<PlayerGeneratePinResponse>(text);
}

void PlayerGeneratePinResponse::ToJson(JsonFragment& fragment) const {
    fragment.ObjectBegin();
    fragment.Put(JsonKeyAppId, AppId);
    fragment.Put(JsonKeyPlayerId, PlayerId.Value());
    fragment.Put(JsonKeyPin, Pin);
    fragment.ObjectEnd();
}

JsonFragment PlayerGeneratePinResponse::ToJson(bool prettyPrint) const { return FragmentOf(*this, prettyPrint); }

// Uses the same fields as operator==, so equal records have equal hashes.
std::int32_t PlayerGeneratePinResponse::GetHashCode() const {
    return FoldHashes({AppId, PlayerId.GetHashCode(), HashOfText(Pin)});
}

}    // namespace Vantor::Orvik::Services::Compliance
