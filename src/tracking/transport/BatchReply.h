#pragma once
#include <cstdint>
#include <map>
#include <string>

#include "engine/base/value.h"

namespace Vantor::Orvik::Services::Track {

// The reply to "/track/logBatch" or "/track/events". It lists only what went wrong: an item without a record was
// accepted.
struct BatchReply {
    enum class Kind { LogBatch, LogEvents };

    struct Verdict {
        std::int32_t HttpCode = 0, ErrorCode = 0;
        std::string ErrorMsg;
    };
    struct Batch : Verdict {
        std::map<std::int32_t, Verdict> Records;    // by index; read only when the batch's code is 200

        const Verdict* RecordResponseByIndex(std::int32_t index) const;
    };

    std::int32_t TotalBatches = 0;
    std::map<std::string, Batch> BatchResults;    // by uuid

    static BatchReply ParseOrThrow(const engine::Value& reply, Kind kind);
    const Batch* BatchResponseByBUuid(const std::string& uuid) const;
};

}    // namespace Vantor::Orvik::Services::Track
