#include "sdk_services/replies/VantorServiceResponse.h"

namespace Vantor::Orvik::Services::Common {

bool EnterObject(JsonReader* reader) try {
    return reader && reader->ReadObjectStart();
} catch (const Core::JsonUtil::ParseException&) { return false; }

std::optional<ReplyEnvelope> ReplyEnvelope::Read(JsonReader& reader) {
    if (!EnterObject(&reader)) return {};
    ReplyEnvelope envelope;
    while (const auto key = reader.ReadKey()) {
        const bool isNumber = reader.Peek() == Core::JsonUtil::JsonToken::Number;
        if (isNumber && *key == "http_code") envelope.HttpCode = reader.ReadInt();
        else if (isNumber && *key == "status_code") envelope.StatusCode = reader.ReadInt();
        else {
            if (*key == "data") envelope.Data = reader;
            else if (*key == "error_data") envelope.ErrorData = reader;
            reader.IgnoreObject();
        }
    }
    return envelope;
}

bool ReplyEnvelope::HasSuccessCode() const {
    constexpr int firstSuccess = 200, lastSuccess = 299;
    return HttpCode >= firstSuccess && HttpCode <= lastSuccess;
}

}    // namespace Vantor::Orvik::Services::Common
