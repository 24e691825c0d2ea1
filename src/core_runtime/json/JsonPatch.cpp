/*
 * Turns JSON patch texts into operation objects and back. Reading collects the members of an
 * operation first and picks its class by op at the end, so the members may come in any order.
 * Writing starts in the base class, which puts the op and leaves the rest to WriteMembers. The
 * functions for a whole patch do this for each entry of an array.
 */
#include "core_runtime/json/JsonPatch.h"

#include "core_runtime/json/Json.h"
#include "core_runtime/json/JsonReader.h"
#include "engine/base/format.h"

namespace Vantor::Core::JsonUtil {

std::shared_ptr<JsonPatchOperation> JsonPatchOperation::Parse(JsonReader& reader) {
    if (!reader.ReadObjectStart()) return nullptr;
    std::string op;
    std::optional<std::string> path, from;
    std::optional<JsonFragment> value;
    const auto readText = [&reader](const char* member) {
        const auto text = reader.ReadString();
        if (!text) reader.ThrowError(engine::Format("\"{0}\" is null in a JSON patch operation", member));
        return text->ToString();
    };
    while (const auto key = reader.ReadKey()) {
        // A member that comes twice keeps its last value, and an unknown one is skipped whole.
        if (*key == "op") {
            op = readText("op");
        } else if (*key == "path") {
            path = readText("path");
        } else if (*key == "from") {
            const auto text = reader.ReadString();
            // from may be null, unlike op and path, where readText throws.
            from = text ? std::optional(text->ToString()) : std::nullopt;
        } else if (*key == "value") {
            const engine::Value read = reader.ReadObject();
            // The value is read and written anew, so the original spacing is lost. JSON's null
            // leaves it empty, just like a missing value.
            value = read.IsNone() ? std::nullopt : std::optional(JsonFragment(Json::Serialize(read)));
        } else {
            reader.IgnoreObject();
        }
    }
    if (op == "add") return std::make_shared<JsonPatchOperationAdd>(path, value);
    if (op == "remove") return std::make_shared<JsonPatchOperationRemove>(path);
    if (op == "replace") return std::make_shared<JsonPatchOperationReplace>(path, value);
    if (op == "copy") return std::make_shared<JsonPatchOperationCopy>(from, path);
    if (op == "move") return std::make_shared<JsonPatchOperationMove>(from, path);
    if (op == "test") return std::make_shared<JsonPatchOperationTest>(path, value);
    // Also reached when op is missing, as it is then empty.
    reader.ThrowError(engine::Format("Unexpected operation type: {0}", op));
}

JsonFragment JsonPatchOperation::ToJson() const {
    JsonFragment fragment;
    ToJson(fragment);
    return fragment;
}

void JsonPatchOperation::ToJson(JsonFragment& fragment) const {
    fragment.ObjectBegin();
    fragment.Put("op", _op);
    WriteMembers(fragment);
    fragment.ObjectEnd();
}

void JsonPatchValueOperation::WriteMembers(JsonFragment& fragment) const {
    JsonPatchOperation::WriteMembers(fragment);
    // An empty Value is still written, as null, so the member is there in the text.
    if (Value) fragment.Put("value", *Value);
    else fragment.PutNull("value");
}

void JsonPatchFromOperation::WriteMembers(JsonFragment& fragment) const {
    fragment.Put("from", From);
    JsonPatchOperation::WriteMembers(fragment);
}

namespace JsonPatchOperationUtil {

std::optional<JsonPatch> Parse(std::string_view text) {
    JsonReader reader{std::string(text)};
    if (!reader.ReadArrayStart()) return {};
    JsonPatch operations;
    for (bool more = reader.ReadArrayInitial(); more; more = reader.ReadArrayNext()) {
        // A null entry stays as a null pointer, and ToJson writes it as null again, so the others
        // keep their positions.
        operations.push_back(JsonPatchOperation::Parse(reader));
    }
    return operations;
}

JsonFragment ToJson(const std::optional<JsonPatch>& operations) {
    JsonFragment fragment;
    ToJson(operations, fragment);
    return fragment;
}

void ToJson(const std::optional<JsonPatch>& operations, JsonFragment& fragment) {
    if (!operations) return fragment.WriteNull();
    fragment.ArrayBegin();
    for (const auto& operation : *operations) {
        if (operation) operation->ToJson(fragment);
        else fragment.WriteNull();
    }
    fragment.ArrayEnd();
}

}    // namespace JsonPatchOperationUtil

}    // namespace Vantor::Core::JsonUtil
