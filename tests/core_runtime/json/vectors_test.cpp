/*
 * Replays the cases of json.json against the parser, the reader and the writers. Each vector names
 * an operation, which is looked up in a table of functions that share one signature and return a
 * Value. That result is compared by content with what the vector gives, or the exception that was
 * thrown is compared with the error it expects. Without vectors the test is skipped instead of
 * passing unnoticed.
 */
#include "tests/support/vectors.h"

#include <gtest/gtest.h>

#include <map>

#include "core_runtime/json/Json.h"
#include "core_runtime/json/JsonFragment.h"
#include "core_runtime/json/JsonReader.h"
#include "core_runtime/json/JsonStepwise.h"
#include "core_runtime/util/CollectionsUtil.h"

namespace Vantor::Core::JsonUtil {
namespace {

using engine::Value;
using Vector = nlohmann::json;

bool Same(const Value& a, const Value& b) {
    const auto sameMember = [](const auto& x, const auto& y) { return x.first == y.first && Same(x.second, y.second); };
    if (const auto first = a.Map(), second = b.Map(); first && second) {
        // Both ends are passed, so a map that is only a prefix of the other does not match.
        // Members are compared in step, which makes the order of iteration count.
        return std::equal(first->begin(), first->end(), second->begin(), second->end(), sameMember);
    }
    if (const auto first = a.List(), second = b.List(); first && second)
        return std::ranges::equal(*first, *second, Same);
    return a == b;
}

template <class T> Value ValueOf(const std::optional<T>& read) { return read ? Value(*read) : Value(); }

Value Write(const Vector& vector) {
    JsonFragment json(vector["readable"].get<bool>());
    const auto write = [&json](const Vector& value) {
        std::visit(
            [&json]<class T>(const T& content) {
                // The branch is chosen at compile time for each type a Value can hold. A type that
                // JsonFragment has no Write for still compiles and fails the test only when a
                // vector contains it.
                if constexpr (std::same_as<T, std::monostate>) json.WriteNull();
                else if constexpr (requires { json.Write(content); }) json.Write(content);
                else ADD_FAILURE();
            },
            tests::VectorValue(value).Get());
    };
    for (const Vector& call : vector["calls"]) {
        const std::string name = call[0];
        // A "put" is replayed as a key followed by a write, so its value takes the same path as
        // that of a plain "write". An unknown name fails the test, but the remaining calls still
        // run.
        if (name == "array begin") json.ArrayBegin();
        else if (name == "array end") json.ArrayEnd();
        else if (name == "object begin") json.ObjectBegin();
        else if (name == "object end") json.ObjectEnd();
        else if (name == "key") json.ObjectKey(call[1].get<std::string>());
        else if (name == "write") write(call[1]);
        else if (name == "put") json.ObjectKey(call[1].get<std::string>()), write(call[2]);
        else if (name == "serialized") json.WriteSerialized(call[1].get<std::string>());
        else if (name == "put serialized") json.PutSerialized(call[1].get<std::string>(), call[2].get<std::string>());
        else ADD_FAILURE() << "unknown call " << name;
    }
    return json.ToString();
}

std::string Text(const Vector& vector) { return vector["text"]; }

const std::map<std::string, Value (*)(const Vector&)> operations = {
    {"parse", [](const Vector& vector) { return Json::Deserialize(Text(vector)); }},
    {"parse stepwise", [](const Vector& vector) { return JsonStepwise::Deserialize(Text(vector)); }},
    {"write", [](const Vector& vector) { return Value(Json::Serialize(tests::VectorValue(vector["value"]))); }},
    {"write readable",
     [](const Vector& vector) { return Value(Json::SerializeHumanReadable(tests::VectorValue(vector["value"]))); }},
    {"writer", Write},
    {"log text",
     [](const Vector& vector) {
         const Value value = tests::VectorValue(vector["value"]);
         using namespace Util::CollectionsUtil;
         return Value(value.Map() ? GetContentsAsString(*value.Map()) : GetCollectionAsString(*value.List()));
     }},
    {"reader", [](const Vector& vector) { return JsonReader(Text(vector)).ReadObject(); }},
    {"reader int",
     [](const Vector& vector) {
         // Widened by hand instead of going through ValueOf, so that the Value is made from a
         // 64-bit integer.
         const auto read = JsonReader(Text(vector)).ReadInt();
         return read ? Value(std::int64_t{*read}) : Value();
     }},
    {"reader long", [](const Vector& vector) { return ValueOf(JsonReader(Text(vector)).ReadLong()); }},
    {"reader double", [](const Vector& vector) { return ValueOf(JsonReader(Text(vector)).ReadDouble()); }},
    {"reader bool", [](const Vector& vector) { return ValueOf(JsonReader(Text(vector)).ReadBool()); }},
    {"reader string",
     [](const Vector& vector) {
         JsonReader reader(Text(vector));
         const auto read = reader.ReadString();
         return read ? Value(read->ToString()) : Value();
     }},
};

TEST(VectorsJson, AllHold) {
    const auto vectors = tests::Vectors("json.json");
    if (vectors.empty()) GTEST_SKIP();
    for (const Vector& vector : vectors) {
        SCOPED_TRACE(vector.dump());
        const auto operation = operations.find(vector["op"]);
        // Has to stop the test, because the end iterator must not be dereferenced below.
        ASSERT_NE(operation, operations.end());
        try {
            const Value result = operation->second(vector);
            // The check for "error" comes first and short-circuits: such a vector fails for having
            // returned at all, and "gives", which it may lack, is not looked up in a const object.
            EXPECT_TRUE(!vector.contains("error") && Same(result, tests::VectorValue(vector["gives"])))
                << Json::Serialize(result);
        } catch (const std::exception& error) {
            ASSERT_TRUE(vector.contains("error")) << error.what();
            // An error of true accepts any message; a string has to match it exactly.
            EXPECT_TRUE(vector["error"] == true || vector["error"] == error.what()) << error.what();
        }
    }
}

}    // namespace
}    // namespace Vantor::Core::JsonUtil
