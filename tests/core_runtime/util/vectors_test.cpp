/*
 * Checks conversion, parsing, formatting, dates and web encoding against cases kept in JSON files.
 * A test asks Vectors for the cases of one operation, Given and Source turn their texts into typed
 * values, WithType picks the C++ type from its name, and the result is compared with the expected
 * entry of the case. A mismatch prints the whole case, and the loop goes on to the next. Date
 * tests also set the time zone of the shared clock for each case.
 */
#include "tests/support/vectors.h"

#include <gtest/gtest.h>

#include <cmath>
#include <map>
#include <set>

#include "core_runtime/util/CollectionsUtil.h"
#include "core_runtime/util/CultureUtil.h"
#include "core_runtime/util/HttpEncoder.h"
#include "core_runtime/util/HttpUtility.h"
#include "core_runtime/util/StringUtil.h"
#include "core_runtime/util/TimeUtil.h"
#include "engine/base/clock.h"
#include "engine/base/text.h"

namespace Vantor::Core::Util {
namespace {

using engine::DateKind, engine::DateTime, engine::Decimal, engine::Value;
using Vector = nlohmann::json;
using tests::Vectors;

// Texts of the files are read by the standard library: our own reading is what is tested.
template <class T> T Given(const Vector& value) {
    // Only bool is stored as a JSON value of its own kind; the other types are stored as texts, so
    // that large integers and decimals do not pass through a JSON number. std::uint64_t has its
    // own branch because std::stoll cannot hold its upper half, and float is read directly so that
    // it is rounded once, not first to double. A char16_t is the first UTF-16 unit of its text,
    // and an empty text throws.
    if constexpr (std::same_as<T, bool>) return value.get<bool>();
    else if constexpr (std::same_as<T, std::string>) return value.get<std::string>();
    else if constexpr (std::same_as<T, Decimal>) return Decimal::Parse(value.get<std::string>());
    else if constexpr (std::same_as<T, char16_t>) return engine::ToUtf16(value.get<std::string>()).at(0);
    else if constexpr (std::same_as<T, DateTime>) return DateTime(std::stoll(value.get<std::string>()));
    else if constexpr (std::same_as<T, std::uint64_t>) return std::stoull(value.get<std::string>());
    else if constexpr (std::same_as<T, float>) return std::strtof(value.get<std::string>().c_str(), nullptr);
    else if constexpr (std::same_as<T, double>) return std::strtod(value.get<std::string>().c_str(), nullptr);
    else return static_cast<T>(std::stoll(value.get<std::string>()));
}

// The argument passed to action is a zero or empty value whose only certain use is to let a
// generic lambda deduce T. The action is compiled for every type in the chain, so its body must be
// valid for each of them or choose with if constexpr. An unknown name fails the test without
// calling the action.
template <class Action> void WithType(const std::string& name, Action action) {
    if (name == "bool") action(bool{});
    else if (name == "int8") action(std::int8_t{});
    else if (name == "uint8") action(std::uint8_t{});
    else if (name == "int16") action(std::int16_t{});
    else if (name == "uint16") action(std::uint16_t{});
    else if (name == "int32") action(std::int32_t{});
    else if (name == "uint32") action(std::uint32_t{});
    else if (name == "int64") action(std::int64_t{});
    else if (name == "uint64") action(std::uint64_t{});
    else if (name == "float") action(float{});
    else if (name == "double") action(double{});
    else if (name == "decimal") action(Decimal());
    else if (name == "char") action(char16_t{});
    else if (name == "datetime") action(DateTime());
    else if (name == "text") action(std::string());
    else ADD_FAILURE() << "unknown type " << name;
}

// Builds the input of a case. Apart from the null, the list and the map, the kind is a type name
// for WithType, so the Value holds exactly that C++ type: "int8" and "int64" with the same digits
// are different inputs.
Value Source(const Vector& vector) {
    const std::string kind = vector["from"];
    if (kind == "absent") return {};
    if (kind == "list") return engine::ValueList{1};
    if (kind == "dictionary") return engine::ValueMap{{"a", 1}};
    Value value;
    WithType(kind, [&]<class T>(T) { value = Given<T>(vector["value"]); });
    return value;
}

// NaN is not equal to itself, so two NaNs are treated as the same result here; a plain comparison
// would fail every case that expects one.
template <class T> bool Same(const T& a, const T& b) {
    if constexpr (std::floating_point<T>) return a == b || (std::isnan(a) && std::isnan(b));
    else return a == b;
}

template <class T> T Convert(const Value& value) {
    if constexpr (std::same_as<T, std::string>) return ConvertInvariant::ToString(value);
    else return ConvertInvariant::To<T>(value);
}

// Skipped when the folder lacks the file.
class CasesOf : public testing::Test {
protected:
    // The pointer is stored without a copy; the fixtures below pass string literals, which live as
    // long as the program.
    explicit CasesOf(const char* file) : _file(file) {}
    void SetUp() override {
        // Skipping in SetUp keeps the test body from running, so a missing file shows up as
        // skipped rather than as a pass over no cases.
        if (Vectors(_file).empty()) GTEST_SKIP();
    }

private:
    const char* _file;
};

struct VectorsNumbers : CasesOf {
    VectorsNumbers() : CasesOf("numbers.json") {}
};
struct VectorsEncoding : CasesOf {
    VectorsEncoding() : CasesOf("encoding.json") {}
};

// The tests ask for cases by their operation: one that nobody asks for would pass unseen.
TEST(Vectors, HaveNoOperationThatNoTestTakes) {
    // An operation added to one of the files must be added here as well as asked for by a test. A
    // case with no "op" is looked up under a name that is in none of the sets, so it fails too.
    const std::map<std::string, std::set<std::string>> taken = {
        {"numbers.json",
         {"convert", "parse", "try to parse", "read", "read list", "format", "chip amount", "number text", "short name",
          "digits"}},
        {"dates.json",
         {"ticks", "format", "parse", "general text", "to unix seconds", "to unix seconds with fraction",
          "to unix milliseconds", "from unix seconds", "from unix seconds with fraction", "from unix milliseconds",
          "stored word", "time left", "time left parts", "milliseconds to seconds"}},
        {"encoding.json",
         {"url encode", "url encode unicode", "url path encode", "url decode", "html encode", "html attribute encode",
          "html decode", "script text", "script text in quotes", "query", "query text", "header text", "simple query"}},
        {"frames.json", {"frame", "stream", "broken frame"}},
    };
    for (const auto& [file, operations] : taken)
        for (const Vector& vector : Vectors(file)) EXPECT_TRUE(operations.contains(vector.value("op", ""))) << vector;
}

TEST_F(VectorsNumbers, AreConverted) {
    for (const Vector& vector : Vectors("numbers.json", "convert"))
        WithType(vector["to"], [&]<class T>(T) {
            // Stays null unless one of the three exceptions is caught.
            Vector error;
            try {
                const T result = Convert<T>(Source(vector));
                // A value was returned, so a case that expects an error must fail here. The check
                // for "gives" has to come first, because reading a missing key of a constant JSON
                // object is not allowed.
                EXPECT_TRUE(vector.contains("gives") && Same(result, Given<T>(vector["gives"])))
                    << vector << " " << TextOf(result);
                // Leaves only the lambda for this case; the loop continues.
                return;
            } catch (const engine::FormatError&) { error = "format"; } catch (const engine::OverflowError&) {
                error = "overflow";
            } catch (const engine::CastError&) { error = "cast"; }
            // A case names the kind of error it expects, or holds true when any of the three will
            // do.
            EXPECT_TRUE(vector.contains("error") && (vector["error"] == error || vector["error"] == true))
                << vector << error;
        });
}

// JSON null becomes no text at all, which the functions under test can tell apart from an empty
// text.
HttpUtility::OptionalText TextIn(const Vector& value) {
    return value.is_null() ? HttpUtility::OptionalText() : value.get<std::string>();
}

TEST_F(VectorsNumbers, AreReadFromTexts) {
    for (const Vector& vector : Vectors("numbers.json", "parse")) {
        const auto text = TextIn(vector["value"]);
        const std::string to = vector["to"];
        // A type name other than bool and float is read as int.
        if (to == "bool") EXPECT_EQ(StringUtil::ParseBool(text, vector["default"]), vector["gives"]) << vector;
        else if (to == "float")
            EXPECT_EQ(StringUtil::ParseFloat(text, Given<float>(vector["default"])), Given<float>(vector["gives"]))
                << vector;
        else
            EXPECT_EQ(StringUtil::ParseInt(text, Given<int>(vector["default"])), Given<int>(vector["gives"])) << vector;
    }
    for (const Vector& vector : Vectors("numbers.json", "try to parse"))
        WithType(vector["to"], [&]<class T>(T result) {
            // bool and char16_t count as arithmetic types in C++, so they are excluded by name,
            // and Decimal is a class, so it is added by name. The other types must not reach
            // TryParseInvariant even at compile time; a case that names one fails instead.
            if constexpr ((std::is_arithmetic_v<T> && !std::same_as<T, bool> && !std::same_as<T, char16_t>) ||
                          std::same_as<T, Decimal>) {
                // A failed read must leave the variable with the value it had, so that value is
                // kept for the comparison below.
                const T before = result;
                EXPECT_EQ(StringUtil::TryParseInvariant(TextIn(vector["value"]), result), vector["reads"]) << vector;
                EXPECT_TRUE(Same(result, vector["reads"] ? Given<T>(vector["gives"]) : before)) << vector;
            } else ADD_FAILURE() << vector;
        });
}

TEST_F(VectorsNumbers, AreReadFromParsedData) {
    using namespace CollectionsUtil;
    for (const Vector& vector : Vectors("numbers.json", "read")) {
        // A source of "absent" gives an entry that exists and holds null, not a map without the
        // key.
        const engine::ValueMap data = {{"key", Source(vector)}};
        const Vector &otherwise = vector["default"], &gives = vector["gives"];
        const std::string to = vector["to"];
        // Each name leads to the reader for that type, and any name not listed goes to GetDouble.
        // The floating-point results go through Same because NaN may be expected.
        if (to == "int32") EXPECT_EQ(GetInt(data, "key", Given<int>(otherwise)), Given<int>(gives)) << vector;
        else if (to == "int64")
            EXPECT_EQ(GetLong(data, "key", Given<std::int64_t>(otherwise)), Given<std::int64_t>(gives)) << vector;
        else if (to == "bool") EXPECT_EQ(GetBool(data, "key", otherwise), gives) << vector;
        else if (to == "text")
            EXPECT_EQ(GetString(data, "key", otherwise.get<std::string>()), gives.get<std::string>()) << vector;
        else if (to == "decimal")
            EXPECT_EQ(GetDecimal(data, "key", Given<Decimal>(otherwise)), Given<Decimal>(gives)) << vector;
        else if (to == "float")
            EXPECT_TRUE(Same(GetFloat(data, "key", Given<float>(otherwise)), Given<float>(gives))) << vector;
        else EXPECT_TRUE(Same(GetDouble(data, "key", Given<double>(otherwise)), Given<double>(gives))) << vector;
    }
    for (const Vector& vector : Vectors("numbers.json", "read list"))
        WithType(vector["to"], [&]<class T>(T) {
            engine::ValueList items;
            // Each item is a small case of its own with a kind and a value, so one list can mix
            // types.
            for (const Vector& item : vector["items"]) items.push_back(Source(item));
            std::vector<T> expected;
            // The expected list is built separately because it may be shorter than the input: an
            // item that does not fit can be dropped.
            for (const Vector& item : vector["gives"]) expected.push_back(Given<T>(item));
            EXPECT_EQ(GetListOrDefault<T>({{"key", items}}, "key"), expected) << vector;
        });
}

TEST_F(VectorsNumbers, AreFormatted) {
    for (const Vector& vector : Vectors("numbers.json", "format"))
        WithType(vector["type"], [&]<class T>(T) {
            // The culture comes from the case, so the same number and format can be expected to
            // give different texts under different cultures.
            const engine::Culture& culture = CultureUtil::GetCultureInfo(vector["culture"].get<std::string>());
            EXPECT_EQ(engine::ValueText(Given<T>(vector["value"]), vector["format"].get<std::string>(), culture),
                      vector["gives"].get<std::string>())
                << vector;
        });
}

class VectorsDates : public CasesOf {
protected:
    VectorsDates() : CasesOf("dates.json") {}
    // Date changes the zone of the shared clock; the destructor resets it after each test, also
    // when an expectation failed, so that later tests do not run in the zone of the last case.
    ~VectorsDates() override { engine::clock.SetZone(""); }

    // Besides building the date, this sets the zone of the case, so it has to run before the
    // conversion under test. A case without a zone uses UTC, and one without a kind is
    // unspecified.
    static DateTime Date(const Vector& vector) {
        engine::clock.SetZone(vector.value("zone", "UTC"));
        const std::string kind = vector.value("kind", "unspecified");
        return DateTime(Given<std::int64_t>(vector["ticks"]), kind == "utc"     ? DateKind::Utc
                                                              : kind == "local" ? DateKind::Local
                                                                                : DateKind::Unspecified);
    }
};

TEST_F(VectorsDates, AreWrittenAndRead) {
    for (const Vector& vector : Vectors("dates.json", "ticks"))
        EXPECT_EQ(ConvertInvariant::ToDateTime(vector["date"].get<std::string>()), Given<DateTime>(vector["gives"]))
            << vector;
    for (const Vector& vector : Vectors("dates.json", "format"))
        EXPECT_EQ(StringUtil::ToStringInvariant(Date(vector), vector["format"].get<std::string>()),
                  vector["gives"].get<std::string>())
            << vector;
    for (const Vector& vector : Vectors("dates.json", "parse")) {
        const auto date = DateTime::ParseExact(vector["value"].get<std::string>(), vector["format"].get<std::string>());
        // ParseExact returns nothing for a text that does not match. A case without "gives"
        // expects exactly that, so both sides become "none".
        EXPECT_EQ(date ? std::to_string(date->Ticks()) : "none", vector.value("gives", "none")) << vector;
    }
    for (const Vector& vector : Vectors("dates.json", "general text")) {
        // The date is checked in both directions, so a case can only hold a date that its text
        // carries in full. This line also sets the zone that the next one needs, where the two
        // arguments may be evaluated in either order.
        EXPECT_EQ(ConvertInvariant::ToString(Date(vector)), vector["gives"].get<std::string>()) << vector;
        EXPECT_EQ(ConvertInvariant::ToDateTime(vector["gives"].get<std::string>()), Date(vector)) << vector;
    }
}

TEST_F(VectorsDates, BecomeTimestampsAndBack) {
    const auto check = [](const char* operation, auto convert) {
        for (const Vector& vector : Vectors("dates.json", operation)) {
            const auto result = convert(Date(vector));
            // The expected text is read as the type that the conversion returns: whole seconds as
            // an integer, seconds with a fraction as a double.
            EXPECT_EQ(result, Given<std::decay_t<decltype(result)>>(vector["gives"])) << vector;
        }
    };
    check("to unix seconds", TimeUtil::DateTimeToTimestamp);
    check("to unix seconds with fraction", TimeUtil::DateTimeToTimestampDouble);
    check("to unix milliseconds", TimeUtil::DateTimeToMillisecondsTimestamp);

    // The element type fixes the form of each function that takes a double, so whole seconds go
    // through that form too. A double holds integers exactly up to 2^53, far more than the seconds
    // of any calendar date.
    const std::pair<const char*, DateTime (*)(double)> back[] = {
        {"from unix seconds", TimeUtil::TimestampToDateTime},
        {"from unix seconds with fraction", TimeUtil::TimestampToDateTime},
        {"from unix milliseconds", TimeUtil::MillisecondsTimestampToDateTime},
    };
    for (const auto& [operation, convert] : back)
        for (const Vector& vector : Vectors("dates.json", operation))
            EXPECT_EQ(convert(Given<double>(vector["value"])), Given<DateTime>(vector["gives"])) << vector;
}

// A missing text becomes JSON null, so it equals a null in the case and differs from an empty
// text.
Vector JsonOf(const HttpUtility::OptionalText& text) { return text ? Vector(*text) : Vector(); }

Vector JsonOf(const HttpQSCollection& parameters) {
    // Starts as an explicit array, because a default JSON value that receives no items would stay
    // null and not equal [].
    Vector list = Vector::array();
    // Each parameter becomes [name, [values]]. An array keeps the order and allows a null name,
    // which an object key could not be.
    for (const auto& [name, values] : parameters) list.push_back({JsonOf(name), values});
    return list;
}

TEST_F(VectorsEncoding, Hold) {
    using OptionalText = HttpUtility::OptionalText;
    // Each entry wraps its function so that all results are JSON and one loop can compare them,
    // whether they are texts, missing texts or lists. The query and header entries dereference the
    // text, so their cases must not have a null value; the others pass a null on to the function.
    const std::map<std::string, std::function<Vector(const OptionalText&)>> operations = {
        {"url encode", [](const OptionalText& text) { return JsonOf(HttpUtility::UrlEncode(text)); }},
        {"url encode unicode", [](const OptionalText& text) { return JsonOf(HttpUtility::UrlEncodeUnicode(text)); }},
        {"url path encode", [](const OptionalText& text) { return JsonOf(HttpUtility::UrlPathEncode(text)); }},
        {"url decode", [](const OptionalText& text) { return JsonOf(HttpUtility::UrlDecode(text)); }},
        {"html encode", [](const OptionalText& text) { return JsonOf(HttpUtility::HtmlEncode(text)); }},
        {"html attribute encode",
         [](const OptionalText& text) { return JsonOf(HttpUtility::HtmlAttributeEncode(text)); }},
        {"html decode", [](const OptionalText& text) { return JsonOf(HttpUtility::HtmlDecode(text)); }},
        {"script text", [](const OptionalText& text) { return HttpUtility::JavaScriptStringEncode(text); }},
        {"script text in quotes",
         [](const OptionalText& text) { return HttpUtility::JavaScriptStringEncode(text, /*addDoubleQuotes=*/true); }},
        {"query", [](const OptionalText& text) { return JsonOf(HttpUtility::ParseQueryString(*text)); }},
        {"query text", [](const OptionalText& text) { return HttpUtility::ParseQueryString(*text).ToString(); }},
        {"header text",
         [](const OptionalText& text) { return HttpEncoder::Current()->HeaderNameValueEncode("", *text).second; }},
    };
    for (const auto& [operation, apply] : operations)
        for (const Vector& vector : Vectors("encoding.json", operation))
            EXPECT_EQ(apply(TextIn(vector["value"])), vector["gives"]) << vector;
}

}    // namespace
}    // namespace Vantor::Core::Util
