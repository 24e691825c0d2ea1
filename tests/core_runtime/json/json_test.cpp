/*
 * Holds the JSON layer to literal texts: the pull reader and its strings, whole-document parsing,
 * the fragment writer, patch operations and the stepwise serializer. The readers are driven by
 * hand, one call per token, so the order of the calls has to follow the text. Failures are
 * compared by message, and the positions in them count UTF-16 units, so changing a wording or the
 * way of counting breaks these tests. Malformed and deeply nested texts go through several entry
 * points, since each reports failure in its own way.
 */
#include "core_runtime/json/Json.h"

#include <gmock/gmock.h>

#include "core_runtime/json/JsonPatch.h"
#include "core_runtime/json/JsonReader.h"
#include "core_runtime/json/JsonStepwise.h"
#include "core_runtime/platform/DeviceTypes.h"
#include "core_runtime/util/StringUtil.h"
#include "engine/base/guid.h"

namespace Vantor::Core::JsonUtil {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

std::string Repeat(std::string_view text, int count) {
    std::string all;
    for (int i = 0; i < count; ++i) all += text;
    return all;
}

// Turns an exception into its message so that it can be compared as text. An action that does not
// throw gives the empty string, so comparing with "" tests for mere failure.
template <class Action> std::string ErrorOf(Action&& action) {
    try {
        action();
    } catch (const std::exception& error) { return error.what(); }
    return "";
}

TEST(JsonReader, ReadsWhatTheCallerAsksFor) {
    JsonReader reader(
        R"({"name":"Ay\u015fe","seats":[0,-2147483648,null],"more":{"x":["\x",{}]},"rate":1e-+2,"last":null})");
    ASSERT_TRUE(reader.ReadObjectStart());
    EXPECT_EQ(*reader.ReadKey(), "name");
    // Copying forks the position: the copy consumes the string, and the original still reads the
    // same one below. The length is that of the decoded text, 4, not the 9 characters of its
    // escaped form.
    JsonReader ahead = reader;
    EXPECT_EQ(ahead.ReadString()->Length(), 4u);
    EXPECT_EQ(*reader.ReadString(), "Ayşe");

    EXPECT_EQ(*reader.ReadKey(), "seats");
    const auto readSeat = [](JsonReader& from) { return from.ReadInt(); };
    EXPECT_THAT(*JsonReaderUtils::ParseList(reader, readSeat), ElementsAre(0, -2147483648, std::nullopt));

    EXPECT_EQ(*reader.ReadKey(), "more");
    reader.IgnoreObject();    // its broken escape is never decoded
    EXPECT_EQ(*reader.ReadKey(), "rate");
    EXPECT_EQ(reader.ReadDouble(), 0.01);
    EXPECT_EQ(*reader.ReadKey(), "last");
    // The null is consumed although no array starts there, so the next ReadKey meets the closing
    // brace and gives nothing. After that no token is left, and Next throws.
    EXPECT_FALSE(reader.ReadArrayStart());
    EXPECT_FALSE(reader.ReadKey());
    EXPECT_EQ(ErrorOf([&] { reader.Next(); }), "Cannot get token");
}

TEST(JsonReader, CanBeReadTokenByToken) {
    JsonReader reader("[" + Repeat("{\"id\":7},", 300) + "x]");    // more objects than may be open at once
    reader.ReadArrayStart();
    while (reader.Peek() == JsonToken::ObjectBegin) {
        reader.ReadObjectStart();
        reader.ReadKey();
        ASSERT_EQ(reader.Next(), JsonToken::Number);
        ASSERT_EQ(reader.ParseLong(), 7);
        // The object is closed through Next, not by a ReadKey that finds its end. With 300 objects
        // in a row, the loop gets through only if Next gives the nesting level back too.
        ASSERT_EQ(reader.Next(), JsonToken::ObjectEnd);
        reader.ReadArrayNext();
    }
    EXPECT_EQ(reader.Next(), JsonToken::Undefined);
    EXPECT_EQ(ErrorOf([&] { reader.ParseInt(); }), "ParseInt failed. Invalid first char 'x'");
    EXPECT_EQ(ErrorOf([&] { reader.ParseNumber(); }), "Invalid first char 'x' in a number");
}

TEST(JsonReader, NumbersAreTheNearestDouble) {
    // Compared exactly, without tolerance. 9007199254740993 is 2^53 + 1, halfway between two
    // doubles, and goes to the even one below. An exponent or fraction without digits is ignored,
    // and values out of range become infinity or zero.
    const std::pair<const char*, double> cases[] = {
        {"0.3", 0.3},
        {"123456789012345678901", 123456789012345678901.0},
        {"9007199254740993", 9007199254740992.0},
        {"1.,", 1},
        {"1e,", 1},
        {"1E-2", 0.01},
        {"-1e999", -HUGE_VAL},
        {"1e-999", 0},
        {"4.9e-324", 4.9e-324},
    };
    for (const auto& [text, number] : cases) EXPECT_EQ(JsonReader(text).ReadDouble(), number) << text;
}

TEST(JsonReader, ErrorsSayWhere) {
    JsonReader reader("{\"ş😀\":1,\n\n\t\"b\": 2147483648}");
    try {
        JsonReaderUtils::ParseDictionary(reader, [](JsonReader& from) { return from.ReadInt(); });
        FAIL();
    } catch (const ParseException& error) {
        EXPECT_STREQ(error.what(), "The number exceeds the range of int type");
        EXPECT_EQ(error.LastToken, "2147483648");
        // Counted to the end of the failing number: 17 units stand before it, two of them for the
        // emoji, and its 10 digits make 27.
        EXPECT_EQ(error.Location.Position, 27);
        // Column and line, both from zero: the last line break is unit 10, so the column is 27 -
        // 11 = 16. The excerpt shows breaks and tab as blanks and puts ^ where reading stopped.
        EXPECT_EQ(error.Location.ToString(), "(16,2) {\"ş😀\":1,   \"b\": 2147483648^}");
    }
    const JsonString broken(R"(ş\u00g1\x)");
    EXPECT_EQ(ErrorOf([&] { broken.Length(); }), R"(Invalid hex character at position 5.  String: ş\u00g1\x)");
    EXPECT_EQ(ErrorOf([&] { JsonString(R"(a\x)").ToString(); }),
              R"(Invalid escape sequence 'x' at pos 2.  String: a\x)");
}

TEST(JsonString, ComparesDecodedTexts) {
    const JsonString escaped(R"(a\u00e9\"b\ud83d\ude00\ud83d)");
    EXPECT_EQ(escaped, "aé\"b😀\uFFFD");
    EXPECT_NE(escaped, "aé\"b😀");
    // As written, 1 + 6 + 2 + 1 + 6 + 6 + 6 units make 28. Decoded, the emoji takes two units and
    // the lone surrogate at the end one, which gives 7.
    EXPECT_EQ(escaped.EscapedLength(), 28u);
    EXPECT_EQ(escaped.Length(), 7u);
    EXPECT_EQ(escaped.GetHashCode(), JsonString("aé\\\"b😀\uFFFD").GetHashCode());
    // This pair hashes alike and is still unequal, one ending in a lone surrogate and the other in
    // a real U+FFFD, so a hash match must not be taken for equality.
    EXPECT_NE(escaped, JsonString("aé\\\"b😀\uFFFD"));
}

// Whatever comes from outside, reading it ends without using up stack, memory or time.
TEST(Json, BadInputIsHarmless) {
    const std::string deepest = Repeat("[", 256) + Repeat("]", 256);
    EXPECT_EQ(Json::Serialize(Json::Deserialize(deepest)), deepest);
    EXPECT_EQ(Json::Serialize(JsonReader(deepest).ReadObject()), deepest);
    for (const char* opening : {"[", "{\"a\":", "[{\"a\":"}) {
        for (const std::string& bomb : {Repeat(opening, 1'000'000), Repeat(opening, 300) + "1"}) {
            // The same text ends differently by entry point: Json::Deserialize gives None, while
            // the stepwise variant and the reader throw. IgnoreObject builds no value but is bound
            // by the nesting limit as well.
            EXPECT_TRUE(Json::Deserialize(bomb).IsNone());
            EXPECT_THAT(ErrorOf([&] { JsonStepwise::Deserialize(bomb); }), HasSubstr("nested too deeply"));
            EXPECT_EQ(ErrorOf([&] { JsonReader(bomb).ReadObject(); }), "The text is nested too deeply");
            EXPECT_EQ(ErrorOf([&] { JsonReader(bomb).IgnoreObject(); }), "The text is nested too deeply");
        }
    }
    const std::string broken[] = {
        "[:",
        "[1,:]",
        R"({"a":tru})",
        R"({"a":{"b" 1},"c":2})",
        R"(["\u12g4",1])",
        "\"\\",
        "\"\\u12",
        "{\"a\":1,\"b",
        "[[}",
        "\"" + Repeat("\\\\", 1'000'000),
        "[\"" + std::string(1'000'000, 'x'),
    };
    for (const std::string& text : broken) {
        EXPECT_TRUE(Json::Deserialize(text).IsNone()) << text.substr(0, 40);
        EXPECT_NE(ErrorOf([&] { JsonReader(text).ReadObject(); }), "") << text.substr(0, 40);
    }
    for (const char* text : {"[:", "[[tru]]", R"({"a":tru})"}) EXPECT_TRUE(JsonStepwise::Deserialize(text).IsNone());
    EXPECT_EQ(Json::Serialize(Json::Deserialize(R"([9223372036854775808,1e999,"\ud83d\n\udE00"])")),
              R"([null,null,"\ufffd\n\ufffd"])");
}

TEST(Json, WritesObjectsAndEnumerationsAsTheirTexts) {
    namespace Device = Vantor::Core::Platform;
    using engine::Value, Vantor::Core::Util::StringUtil::ToStringInvariant, Vantor::Core::Util::Textual;
    const engine::Guid id{{0xAB}};
    const std::string idText = "ab000000-0000-0000-0000-000000000000";
    EXPECT_EQ(ToStringInvariant(id), idText);
    EXPECT_EQ(ToStringInvariant(std::optional(Device::FormFactor::Tablet)), "Tablet");
    EXPECT_EQ(Json::Serialize(engine::ValueList{Value::Object(id), Value::Object(Device::PowerMode::Balanced),
                                                Value::Object(Device::Version{13, 1})}),
              "[\"" + idText + R"(","Balanced","13.1"])");

    enum class Nameless { One };
    static_assert(!Textual<Nameless> && !Textual<Device::Size> && !Textual<std::optional<Device::Size>>);
    static_assert(!engine::HasOwnText<Nameless> && !engine::HasOwnText<Device::Size>);
}

TEST(Json, WritesWhatJsonHasNoWordFor) {
    const double infinity = HUGE_VAL;
    const engine::Value value(
        engine::ValueList{infinity, -0.0, std::nanf(""), engine::TimeSpan(), 18446744073709551615u});
    EXPECT_EQ(Json::Serialize(value), R"([null,0,null,"00:00:00",18446744073709551615])");
    JsonFragment json;
    json.Write(infinity);
    EXPECT_EQ(json.ToString(), "null");
}

TEST(JsonWriter, GoesOnWhereReadyMadeJsonEndsOpen) {
    // No object is opened, so this fragment holds loose members, to be written into an object that
    // another fragment has open.
    JsonFragment members;
    members.Put("b", true);
    members.Put("c", std::optional<std::string>());

    JsonFragment json;
    // The object and array left open here become part of the writer's state: Write(1) gets no
    // comma, Write("x") gets one, and ArrayEnd closes the bracket that came from the text.
    json.WriteSerialized("{ \"list\" : [");
    json.Write(1);
    json.Write("x");
    json.ArrayEnd();
    json.WriteSerialized("\"a\":");
    json.Write(2.5f);
    json.Write(members);
    json.ObjectEnd();
    EXPECT_EQ(json.ToString(), R"({"list":[1,"x"],"a":2.5,"b":true,"c":null})");

    JsonFragment copy = json, outer;
    copy.Write(3);
    EXPECT_EQ(copy.ToString(), json.ToString() + ",3");
    outer.ObjectBegin();
    outer.Put("inner", json);
    outer.ObjectKey("deep");
    outer.ObjectBegin();
    EXPECT_EQ(ErrorOf([&] { outer.Write(1); }), "Attempted to write a value when an object key was expected.");
}

TEST(JsonWriter, RefusesBrokenReadyMadeJson) {
    // Indices start at zero and count ş as one unit, which puts the backslash of the first case at
    // 3.
    const std::pair<const char*, const char*> cases[] = {
        {"[\"ş\\x\"]", "Unexpected escape sequence \\x in JSON string at index 3."},
        {"\"\\u12z4\"", "Unexpected character z where hex digit expected in serialized JSON string at index 5."},
        {"\"\\u123", "Unexpected end of string where hex digit is expected in serialized JSON string at index 5."},
        {"\"a\nb\"", "Unescaped control character 10 found in JSON string at index 2."},
        {"[\"a\\\"", "String unterminated in serialized JSON string."},
        {"\"\\", "String unterminated in serialized JSON string."},
        {"1,", "Ending comma in serialized JSON string."},
        {"[1 true]", "Unexpected token in serialized JSON string at index 3."},
        {"[1]{", "Unexpected object start in serialized JSON string at index 3."},
        {"[1-2]", "Serialized json string has - not at beginning or immediately after exponent at index 2."},
        {"[1.5.2]", "Serialized json string has an unexpected decimal at index 4."},
    };
    for (const auto& [json, message] : cases) {
        EXPECT_EQ(ErrorOf([&] { JsonFragment fragment(json); }), std::string(message) + "  String: " + json);
    }
}

TEST(JsonPatch, IsReadAndWrittenBack) {
    // Writing normalizes: members come in a fixed order, x and members the operation does not use
    // are dropped, absent ones it does use become null, and a null entry keeps its place.
    const std::pair<const char*, const char*> cases[] = {
        {"null", "null"},
        {"[]", "[]"},
        {R"([{"op":"add","path":"/a","value":1}])", R"([{"op":"add","path":"/a","value":1}])"},
        {R"([{"path":"/ş","x":[{}],"from":"/b","op":"copy","value":1},{"op":"remove","path":"/a","from":null}])",
         R"([{"op":"copy","from":"/b","path":"/ş"},{"op":"remove","path":"/a"}])"},
        {R"([{"op":"move"},{"op":"test","value":null},{"op":"replace","value":{"é":[0.5,"x"]}},null])",
         R"([{"op":"move","from":null,"path":null},{"op":"test","path":null,"value":null},)"
         R"({"op":"replace","path":null,"value":{"\u00e9":[0.5,"x"]}},null])"},
    };
    for (const auto& [text, written] : cases) {
        EXPECT_EQ(JsonPatchOperationUtil::ToJson(JsonPatchOperationUtil::Parse(text)).ToString(), written);
    }
    const auto parse = [](const char* text) { return ErrorOf([text] { JsonPatchOperationUtil::Parse(text); }); };
    EXPECT_EQ(parse(R"([{"op":"Add"}])"), "Unexpected operation type: Add");
    EXPECT_EQ(parse(R"([{}])"), "Unexpected operation type: ");
    EXPECT_NE(parse(R"([{"op":"add","path":null}])"), "");
}

TEST(JsonStepwise, LargeValuesAreWrittenInSteps) {
    const auto players = std::make_shared<engine::ValueList>();
    for (int i = 0; i < 100'000; ++i) players->push_back(engine::ValueMap{{"id", i}, {"name", "Ayşe"}});
    JsonStepwise::Serializer serializer(players);
    auto steps = serializer.Serialize();
    int pauses = 0;
    while (steps.Next()) ++pauses;
    EXPECT_GT(pauses, 0);
    EXPECT_EQ(serializer.Builder(), Json::Serialize(players));

    auto disturbed = serializer.Serialize();
    EXPECT_TRUE(disturbed.Next());
    EXPECT_FALSE(disturbed.Error());
    players->clear();
    // The list is shared with the serializer, which notices that it was cleared between two steps.
    // The failing step still returns true, so a caller has to look at Error after each step.
    EXPECT_TRUE(disturbed.Next());
    EXPECT_TRUE(disturbed.Error());
    EXPECT_FALSE(disturbed.Next());
}

}    // namespace
}    // namespace Vantor::Core::JsonUtil
