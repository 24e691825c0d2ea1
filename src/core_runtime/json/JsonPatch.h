/*
 * Models the entries of a JSON patch as small classes, one for each op. Two middle classes hold
 * what several ops share, a value or a from path, and the final ones just supply the op's name.
 * ToJson in the base writes the frame and calls the virtual WriteMembers, so a new op needs a
 * class here and a line in Parse.
 */
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core_runtime/json/JsonFragment.h"

namespace Vantor::Core::JsonUtil {

class JsonReader;

// One change of a JSON document. These classes read and write changes; they don't apply them.
class JsonPatchOperation {
public:
    virtual ~JsonPatchOperation() = default;
    static std::shared_ptr<JsonPatchOperation> Parse(JsonReader& reader);    // null for JSON's null

    JsonFragment ToJson() const;
    void ToJson(JsonFragment& fragment) const;

    // Empty if the text had no path; Parse doesn't demand one.
    std::optional<std::string> Path;

protected:
    JsonPatchOperation(const char* op, std::optional<std::string> path) : Path(std::move(path)), _op(op) {}
    // The overrides call this as well, before or after their own member, which sets the order in
    // the text.
    virtual void WriteMembers(JsonFragment& fragment) const { fragment.Put("path", Path); }

private:
    // Just the pointer is kept, so the characters must outlive the object; the classes below pass
    // string literals.
    const char* _op;
};

class JsonPatchValueOperation : public JsonPatchOperation {
public:
    // Empty both for a missing value and for JSON's null.
    std::optional<JsonFragment> Value;

protected:
    JsonPatchValueOperation(const char* op, std::optional<std::string> path, std::optional<JsonFragment> value)
        : JsonPatchOperation(op, std::move(path)), Value(std::move(value)) {}
    void WriteMembers(JsonFragment& fragment) const override;
};

class JsonPatchFromOperation : public JsonPatchOperation {
public:
    // Empty if missing or null; Parse reports neither.
    std::optional<std::string> From;

protected:
    JsonPatchFromOperation(const char* op, std::optional<std::string> from, std::optional<std::string> path)
        : JsonPatchOperation(op, std::move(path)), From(std::move(from)) {}
    void WriteMembers(JsonFragment& fragment) const override;
};

struct JsonPatchOperationAdd : JsonPatchValueOperation {
    JsonPatchOperationAdd(std::optional<std::string> path, std::optional<JsonFragment> value)
        : JsonPatchValueOperation("add", std::move(path), std::move(value)) {}
};
struct JsonPatchOperationReplace : JsonPatchValueOperation {
    JsonPatchOperationReplace(std::optional<std::string> path, std::optional<JsonFragment> value)
        : JsonPatchValueOperation("replace", std::move(path), std::move(value)) {}
};
struct JsonPatchOperationTest : JsonPatchValueOperation {
    JsonPatchOperationTest(std::optional<std::string> path, std::optional<JsonFragment> value)
        : JsonPatchValueOperation("test", std::move(path), std::move(value)) {}
};
// Has the path alone: a value or from in the text is read but dropped.
struct JsonPatchOperationRemove : JsonPatchOperation {
    explicit JsonPatchOperationRemove(std::optional<std::string> path)
        : JsonPatchOperation("remove", std::move(path)) {}
};
// Takes from before path. Both have the same type, so swapped arguments would compile.
struct JsonPatchOperationCopy : JsonPatchFromOperation {
    JsonPatchOperationCopy(std::optional<std::string> from, std::optional<std::string> path)
        : JsonPatchFromOperation("copy", std::move(from), std::move(path)) {}
};
struct JsonPatchOperationMove : JsonPatchFromOperation {
    JsonPatchOperationMove(std::optional<std::string> from, std::optional<std::string> path)
        : JsonPatchFromOperation("move", std::move(from), std::move(path)) {}
};

using JsonPatch = std::vector<std::shared_ptr<JsonPatchOperation>>;

namespace JsonPatchOperationUtil {

std::optional<JsonPatch> Parse(std::string_view text);    // null for JSON's null; a broken text throws ParseException
JsonFragment ToJson(const std::optional<JsonPatch>& operations);
// Writes into a given fragment: no patch gives null, an empty one an empty array.
void ToJson(const std::optional<JsonPatch>& operations, JsonFragment& fragment);

}    // namespace JsonPatchOperationUtil

}    // namespace Vantor::Core::JsonUtil
