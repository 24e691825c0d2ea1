/*
 * Checks how values are read out of loosely typed maps and lists, and how typed containers are
 * searched, compared, copied and printed. The reading tests share one constant map, parsed, so
 * changing it moves expectations in several tests. Its entries cover a number, a text, a null, a
 * mixed list and a nested map, and each reader is tried on entries that fit and on entries that do
 * not. Failure turns an exception into its text so that whole messages can be compared.
 */
#include <gmock/gmock.h>

#include <list>

#include "core_runtime/util/CollectionsUtil.h"

namespace Vantor::Core::Util {
namespace {

using namespace CollectionsUtil;
using testing::ElementsAre;

const ValueMap parsed = {{"number", 2.5},
                         {"text", "x"},
                         {"none", {}},
                         {"list", ValueList{1.0, "x", {}, 3.0}},
                         {"object", ValueMap{{"a", 1}, {"b", {}}}}};

// Only exceptions derived from std::exception become text; others go on to the test framework.
template <class Read> std::string Failure(Read read) {
    try {
        read();
        return "";
    } catch (const std::exception& error) { return error.what(); }
}

TEST(ParsedData, SaysWhatWasWrong) {
    // Truncation and rounding half to even both make 2 of 2.5, so this does not tell which one is
    // used.
    EXPECT_EQ(GetIntOrThrow(parsed, "number"), 2);
    EXPECT_EQ(GetStringOrThrow(parsed, "number"), "2.5");
    EXPECT_EQ(Failure([] { GetIntOrThrow(parsed, "x"); }), "The given dictionary does not have an entry for x");
    EXPECT_EQ(Failure([] { GetStringOrThrow(parsed, "none"); }), "The value for none in the dictionary was null.");
    // GetObjectOrThrow checks the stored type and does not convert, while GetNullableBool below
    // makes true of the same 2.5.
    EXPECT_EQ(Failure([] { GetObjectOrThrow<bool>(parsed, "number"); }),
              "The value for number is not of type bool: 2.5, actual type: double");
    EXPECT_THROW(GetIntOrThrow(parsed, "text"), engine::FormatError);
    // One item that is no number fails the whole list here, whereas GetListOrDefault still returns
    // a list.
    EXPECT_THROW(GetListOrThrow<int>(parsed, "list"), engine::FormatError);
    EXPECT_THROW(GetDictionaryOrDefault<int>(ValueMap{{"a", ValueMap{{"b", "x"}}}}, "a"), engine::CastError);
}

TEST(ParsedData, AnAbsentKeyIsReportedAndGivesTheZeroValue) {
    int failures = 0;
    // The callback holds a reference to failures, so it has to be disabled before the test
    // returns.
    ErrorHandling::Preconditions::EnablePreconditionFailCallback([&](const std::string&) { ++failures; });
    EXPECT_EQ(GetStringOrThrow(parsed, std::nullopt), "");
    EXPECT_EQ(GetDictionaryOrThrow(parsed, std::nullopt), nullptr);
    EXPECT_TRUE(GetListOrThrow<int>(parsed, std::nullopt).empty());
    EXPECT_EQ(GetInt(parsed, std::nullopt, 5), 5);
    ErrorHandling::Preconditions::DisablePreconditionFailCallback();
    // Each of the four reads without a key reports once, including GetInt, which has a default to
    // return.
    EXPECT_EQ(failures, 4);
}

TEST(ParsedData, GivesWhatFits) {
    // Of the four items, one of "x" and the null becomes 0 and the other is left out; as texts all
    // four stay, the null as an empty text.
    EXPECT_THAT(GetListOrDefault<int>(parsed, "list"), ElementsAre(1, 0, 3));
    EXPECT_THAT(GetListOrDefault<std::string>(parsed, "list"), ElementsAre("1", "x", "", "3"));
    EXPECT_THAT(GetList<int>(parsed, "text", {7}), ElementsAre(7));
    EXPECT_TRUE(GetDictionaryOrDefault(parsed, "list")->Empty());
    EXPECT_EQ(GetDictionary(parsed, "object"), parsed.Find("object")->Map());
    EXPECT_THAT(GetDictionaryOrDefault<int>(parsed, "object"), ElementsAre(std::pair("a", 1), std::pair("b", 0)));
    EXPECT_TRUE(GetDictionaryOrDefault<int>(parsed, "missing").empty());
    EXPECT_EQ(GetOrDefault<double>(parsed, "number", 1), 2.5);
    // No conversion happens here: a stored double is not a std::string, so the default is
    // returned, though GetStringOrThrow gives "2.5".
    EXPECT_EQ(GetOrDefault<std::string>(parsed, "number", "no text"), "no text");
    EXPECT_EQ(GetString(parsed, "none", std::nullopt), std::nullopt);
    EXPECT_EQ(GetNullableInt(parsed, "text"), std::nullopt);
    EXPECT_EQ(GetNullableBool(parsed, "number"), true);

    std::vector<std::string> seen;
    // Entries that do not fit the asked type are passed over: only "number" fits an integer, and
    // the null item is skipped in the list of texts.
    SafeForEach<std::int64_t>(
        parsed, [&](const std::string& key, std::int64_t value) { seen.push_back(key + std::to_string(value)); });
    SafeForEach<std::string>(*GetList(parsed, "list"), [&](const std::string& value) { seen.push_back(value); });
    EXPECT_THAT(seen, ElementsAre("number2", "1", "x", "3"));
}

TEST(TypedDictionaries, AreReadByTheSameNames) {
    // This is 2^53 + 1, which a double cannot hold, so a reader that went through double would
    // return a neighbouring number.
    const std::map<std::string, std::int64_t> numbers = {{"a", 9007199254740993}};
    EXPECT_EQ(GetLong(numbers, "a", 0), 9007199254740993);
    EXPECT_EQ(GetLongOrThrow(numbers, "a"), 9007199254740993);
    EXPECT_EQ(GetString(numbers, "a", ""), "9007199254740993");
    EXPECT_EQ(GetObject(numbers, "b", 5), 5);
    EXPECT_EQ(Failure([&] { GetLongOrThrow(numbers, "b"); }), "The given dictionary does not have an entry for b");

    // Here a key can be present and still hold null: the default replaces that null, and the
    // throwing reader reports it differently from a missing key.
    const std::map<std::string, std::optional<int>> maybe = {{"a", 1}, {"b", {}}};
    EXPECT_EQ(GetNullableInt(maybe, "a"), 1);
    EXPECT_EQ(GetNullableInt(maybe, "b", 3), 3);
    EXPECT_EQ(Failure([&] { GetObjectOrThrow(maybe, "b"); }), "The value for b in the dictionary was null.");

    const std::map<std::string, std::vector<int>> lists = {{"a", {1, 2}}};
    EXPECT_THAT(GetListOrDefault(lists, "a"), ElementsAre(1, 2));
    EXPECT_TRUE(GetListOrDefault(lists, "b").empty());
}

TEST(Collections, AreLookedThrough) {
    using Numbers = std::vector<int>;
    const Numbers numbers = {3, 1, 2};
    const std::optional<Numbers> absent;
    EXPECT_TRUE(IsEmpty(absent));
    EXPECT_EQ(CountElements(absent) + CountElements(numbers), 3u);
    EXPECT_EQ(Failure([&] { ToArrayNoLinq(absent); }), "source");
    EXPECT_THAT(GetRange(numbers, 1, 2), ElementsAre(1, 2));
    // The last argument is a count: two items from index 2 would pass the end of a vector of
    // three. The list version below returns the one item left instead.
    EXPECT_THROW(GetRange(numbers, 2, 2), std::out_of_range);
    EXPECT_THAT(GetRange(std::list<int>{1, 2, 3}, 2, 2), ElementsAre(3));

    const std::vector<std::pair<int, char>> pairs = {{3, 'a'}, {1, 'b'}, {1, 'c'}};
    // Two pairs share the smallest number 1, and the earlier one wins.
    EXPECT_EQ(MinNoLinq(pairs, [](auto& a, auto& b) { return a.first < b.first; }).Value().second, 'b');
    EXPECT_TRUE(MinNoLinq(Numbers(), std::less<>()).IsEmpty());
    EXPECT_EQ(Failure([&] { MinNoLinq(numbers, nullptr); }), "comparison");

    const std::map<std::string, int> one = {{"a", 1}}, other = {{"a", 2}};
    EXPECT_FALSE(SameContents(one, other));
    EXPECT_TRUE(SameContents(MapValues(one, [](int value) { return value + 1; }), other));
    // Size and values agree here, so only a comparison of keys can tell the maps apart.
    EXPECT_FALSE(SameContents(std::map<int, int>{{1, 1}}, std::map<int, int>{{2, 1}}));
    EXPECT_TRUE(SameContents(parsed, ValueMap(parsed)));
    EXPECT_FALSE(SequenceEqual(Numbers{1, 2}, Numbers{1, 2, 3}));
}

TEST(Collections, AreClonedDeeplyAndWritten) {
    const ValueMap clone = CloneDictionary(parsed);
    // If the nested map were shared with the clone, this would alter parsed for the other tests
    // too, and the text below would show "changed".
    clone.Find("object")->Map()->Set("a", "changed");
    EXPECT_EQ(GetContentsAsString(parsed),
              "{ number = 2.5, text = x, none = null, list = [ 1, x, null, 3 ], object = { a = 1, b = null } }");
    EXPECT_EQ(GetCollectionAsString(std::vector<std::map<int, std::string>>{{{1, "x"}}, {}}), "[ { 1 = x }, {  } ]");
}

}    // namespace
}    // namespace Vantor::Core::Util
