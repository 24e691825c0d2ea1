/*
 * Reads the decoded JSON of a batch reply into maps of verdicts, by batch uuid and then by record
 * index, and looks verdicts up in them. ParseOrThrow runs a parser that goes from the reply to its
 * batches and from a batch to its records. A malformed part throws and no partial reply is
 * returned, so a caller can't take an unread failure for an accepted item.
 */
#include "tracking/transport/BatchReply.h"

#include <stdexcept>

#include "core_runtime/util/CollectionsUtil.h"
#include "engine/base/format.h"

namespace Vantor::Orvik::Services::Track {

namespace {

namespace Read = Core::Util::CollectionsUtil;

class BatchReplyParser {
public:
    // The kind changes the wording of errors, not the way a reply is read.
    explicit BatchReplyParser(BatchReply::Kind kind)
        : _kind(kind), _name(kind == BatchReply::Kind::LogBatch ? "logBatch" : "logEvents") {}

    BatchReply Parse(const engine::Value& value) const {
        const engine::ValueMap& object = ObjectOf(value, _name);
        BatchReply reply;
        reply.TotalBatches = Read::GetIntOrThrow(object, "batches");
        ForEach(object, "batchResults", _name, [&](const engine::Value& element) {
            const auto& batch =
                ObjectOf(element, _kind == BatchReply::Kind::LogBatch ? "logBatch batch" : "logBatch/logEvents batch");
            AddOnce(reply.BatchResults, Read::GetStringOrThrow(batch, "batchUuid"), ParseBatch(batch));
        });
        return reply;
    }

private:
    BatchReply::Batch ParseBatch(const engine::ValueMap& object) const {
        constexpr std::int32_t Ok = 200;
        BatchReply::Batch batch{ParseVerdict(object), {}};
        // With another code the verdict stands for the whole batch, so its records are left
        // unread.
        if (batch.HttpCode != Ok) return batch;
        ForEach(object, "records", _name + " batch", [&](const engine::Value& element) {
            const auto& record = ObjectOf(element, _name + " batch record");
            AddOnce(batch.Records, Read::GetIntOrThrow(record, "index"), ParseVerdict(record));
        });
        return batch;
    }

    static BatchReply::Verdict ParseVerdict(const engine::ValueMap& object) {
        // A missing code reads as 0, so a batch without "httpCode" is not taken for 200.
        return {Read::GetInt(object, "httpCode", 0), Read::GetInt(object, "errorCode", 0),
                Read::GetString(object, "errorMsg", "")};
    }

    [[noreturn]] static void Refuse(std::string_view subject, const std::string& reason) {
        throw std::runtime_error(engine::Format("Unable to parse {0} response json. {1}", subject, reason));
    }

    static const engine::ValueMap& ObjectOf(const engine::Value& value, std::string_view subject) {
        // Refuses whatever has no map, not null alone.
        if (!value.Map()) Refuse(subject, "Null content");
        return *value.Map();
    }

    template <class Parse>
    static void ForEach(const engine::ValueMap& object, const std::string& key, const std::string& subject,
                        Parse parse) {
        const engine::Value* list = object.Find(key);
        // A missing or null list counts as empty: nothing went wrong.
        if (!list || list->IsNone()) return;
        try {
            if (!list->List()) throw std::runtime_error("It is not an array.");
            for (const engine::Value& element : *list->List()) parse(element);
        } catch (const std::exception& error) {
            // Errors gather their path on the way out. A repeated record index is reported under
            // 'records[]', and that message is then wrapped in one for 'batchResults[]'.
            Refuse(subject, "Parsing '" + key + "[]' key failed. " + error.what());
        }
    }

    template <class Key, class Item> static void AddOnce(std::map<Key, Item>& items, Key key, Item item) {
        // The map would silently keep the first of two verdicts, so a repeated key is an error.
        if (!items.emplace(std::move(key), std::move(item)).second)
            throw std::runtime_error("An item is listed twice.");
    }

    const BatchReply::Kind _kind;
    const std::string _name;
};

}    // namespace

BatchReply BatchReply::ParseOrThrow(const engine::Value& reply, Kind kind) {
    return BatchReplyParser(kind).Parse(reply);
}

// The pointer leads into this reply and must not outlive it.
const BatchReply::Batch* BatchReply::BatchResponseByBUuid(const std::string& uuid) const {
    const auto found = BatchResults.find(uuid);
    return found == BatchResults.end() ? nullptr : &found->second;
}

const BatchReply::Verdict* BatchReply::Batch::RecordResponseByIndex(std::int32_t index) const {
    const auto found = Records.find(index);
    return found == Records.end() ? nullptr : &found->second;
}

}    // namespace Vantor::Orvik::Services::Track
