/*
 * Checks small helpers for time, identifiers, child processes, caching, lookup by name, events,
 * enum flags, query strings and change notification. The tests are independent of each other, but
 * several touch state that outlives them: the engine's clock, the override of the current time,
 * the table of numbered names and the types added for lookup. Such a test either puts the state
 * back at its end or is written so that a second run in the same process still passes.
 */
#include <gmock/gmock.h>

#include "core_runtime/logging/Log.h"
#include "core_runtime/util/AutoCache.h"
#include "core_runtime/util/ClientId.h"
#include "core_runtime/util/CommandLine.h"
#include "core_runtime/util/CryptoUtil.h"
#include "core_runtime/util/EnumUtils.h"
#include "core_runtime/util/EventsUtil.h"
#include "core_runtime/util/PropertyUpdatedNotifier.h"
#include "core_runtime/util/ReflectionHelper.h"
#include "core_runtime/util/SceneObjectUtil.h"
#include "core_runtime/util/Snid.h"
#include "core_runtime/util/TimeUtil.h"
#include "core_runtime/util/UploadResult.h"
#include "core_runtime/util/UriUtils.h"
#include "engine/base/clock.h"

namespace Vantor::Core::Util {

using engine::DateTime;
using testing::ElementsAre;
using testing::Pair;

TEST(TimeUtil, IsTheEnginesClockUnlessOverridden) {
    // The clock is shared, so it is taken over here, starts at 0, moves only through Advance, and
    // has to be released at the end of the test.
    engine::clock.TakeInHand();
    EXPECT_EQ(TimeUtil::CurrentTime(), 0);
    engine::clock.Advance(2.5);
    EXPECT_EQ(TimeUtil::CurrentTime(), 2.5f);
    EXPECT_EQ(TimeUtil::CurrentDateTime(), engine::clock.UtcNow());
    // The override is half a second past one full day, so it reads as 86400.5 seconds, or 86400 in
    // whole seconds. The clock advances after it is set, which shows that an override stands
    // still.
    TimeUtil::SetOverrideDateTimeUtc(DateTime(1970, 1, 2, 0, 0, 0, 500, engine::DateKind::Utc));
    engine::clock.Advance(1);
    EXPECT_EQ(TimeUtil::CurrentTimestamp(), 86400);
    EXPECT_EQ(TimeUtil::CurrentTimestampDouble(), 86400.5);
    // An empty value removes the override, and the engine's clock counts again.
    TimeUtil::SetOverrideDateTimeUtc({});
    EXPECT_EQ(TimeUtil::CurrentTimestamp(), engine::clock.UnixSeconds());
    engine::clock.Release();
}

TEST(TimeUtil, ConvertsTimestamps) {
    const auto after = [](double milliseconds) {
        return TimeUtil::Epoch + engine::TimeSpan::FromMilliseconds(milliseconds);
    };
    // Fractions are cut towards zero: -0.5 seconds gives 0 and -1.5 gives -1, where rounding down
    // would give -1 and -2.
    EXPECT_EQ(TimeUtil::DateTimeToTimestamp(after(-500)), 0);
    EXPECT_EQ(TimeUtil::DateTimeToTimestamp(after(-1500)), -1);
    EXPECT_EQ(TimeUtil::TimestampToDateTime(std::int64_t{1'767'225'600}), DateTime(2026, 1, 1));

    // Halves round away from zero, so 2.5 gives 3, not 2. Values outside the range of dates stop
    // at its nearer end: 3e14 milliseconds is about 9500 years after 1970. NaN, which has no
    // nearer end, gives the minimum.
    const std::pair<double, DateTime> cases[] = {
        {1.5, after(2)},         {2.5, after(3)},          {-1.5, after(-2)},         {-1e14, DateTime::Min()},
        {3e14, DateTime::Max()}, {1e300, DateTime::Max()}, {-1e300, DateTime::Min()}, {std::nan(""), DateTime::Min()},
    };
    for (const auto& [milliseconds, date] : cases)
        EXPECT_EQ(TimeUtil::MillisecondsTimestampToDateTime(milliseconds), date) << milliseconds;
}

TEST(ClientId, ComparesByItsNumber) {
    EXPECT_EQ(ClientId(5, "").ToString(), "Unknown (5)");
    EXPECT_EQ(ClientId(25, "Tablet"), ClientId::iPad);
    // Equality ignores the name, so the hash must ignore it too, or equal ids would land in
    // different buckets of a hash table.
    EXPECT_EQ(std::hash<ClientId>()(ClientId(25, "Tablet")), std::hash<ClientId>()(ClientId::iPad));
    EXPECT_LT(ClientId::Unknown, ClientId::Web);
    EXPECT_EQ(ClientId::AndroidPhone, 3);
}

TEST(Snid, KeepsTheFirstNameOfANumber) {
    EXPECT_EQ(Snid::GetOrCreateSnid(1, "Other").ToString(), "Facebook");
    EXPECT_EQ(Snid::GetOrCreateSnid(40, "").ToString(), "EmailLogin");
    // The order of the two calls for 901 matters: the first one creates the entry and settles its
    // name, and the later name is ignored.
    EXPECT_EQ(Snid::GetOrCreateSnid(901, "").ToString(), "InvalidSnidName");
    EXPECT_EQ(Snid::GetOrCreateSnid(901, "Late").ToString(), "InvalidSnidName");
    EXPECT_EQ(Snid::VantorLogin, Snid::EmailLogin);
}

TEST(CommandLine, RunsAProgram) {
    // The shell gets "name" as $0 and "a  b" as $1; the quotes keep the two inner spaces. The
    // output starts with an empty line and ends with two line ends, of which StdOut keeps neither
    // the first line nor the second end.
    const CommandLineResults results =
        CommandLine::Run("sh", R"(-c "printf '\n%s\n\n' \"$1\"; echo bad >&2; exit 3" name  "a  b")");
    EXPECT_EQ(results.ExitCode, 3);
    EXPECT_EQ(results.StdOut, "a  b\n");
    EXPECT_EQ(results.CombinedOutput, "a  b\nbad\n");
    // An argument text of 1537 characters and a program that cannot be found are both reported in
    // Exception instead of being thrown.
    EXPECT_TRUE(CommandLine::Run("sh", std::string(1537, ' ')).Exception);
    EXPECT_TRUE(CommandLine::Run("no-such-program", "").Exception);
    EXPECT_THROW(CommandLine::RunAndThrowOnError("false", ""), std::runtime_error);
    EXPECT_EQ(CommandLine::RunAndThrowOnError("true", "").CombinedOutput, "");
}

TEST(AutoCache, LoadsAgainWhatFoundNoPlace) {
    int loads = 0;
    AutoCache<int, int> cache([&](int key) { return ++loads, key * 10; }, 2);
    for (int round = 0; round < 2; ++round)
        for (int key = 1; key <= 3; ++key) EXPECT_EQ(cache[key], key * 10);
    // The first round loads 1, 2 and 3, but the cache is full after two entries and evicts
    // nothing, so 3 is not kept. The second round loads only 3 again: 3 + 1 = 4.
    EXPECT_EQ(loads, 4);
    EXPECT_THAT(cache.Keys(), ElementsAre(1, 2));
    EXPECT_THAT(cache.Values(), ElementsAre(10, 20));
    cache.Flush();
    // After the flush there is room for 3, so the first read loads it and the second finds it.
    EXPECT_EQ(cache[3] + cache[3], 60);
    EXPECT_EQ(loads, 5);
}

TEST(ReflectionHelper, FindsWhatTheProgramAdded) {
    static int runs = 0;    // added types stay for the whole process
    // The counter gives each repetition of the test a name not yet added, which the first three
    // checks need.
    const std::string type = "Test.Optional" + std::to_string(++runs);
    std::string value = "before";
    EXPECT_FALSE(ReflectionHelper::TryResolveType(type));
    EXPECT_FALSE(ReflectionHelper::TryGetProperty(type, "Version", value));
    EXPECT_FALSE(ReflectionHelper::TryResolve<std::string>(type));

    ReflectionHelper::AddMember(type, "Version", std::string("1.2"));
    ReflectionHelper::AddMember(type, "Count", 7);
    ReflectionHelper::AddMember(type, "Double", std::function<int(int)>([](int number) { return 2 * number; }));
    ReflectionHelper::AddConstructor<std::string, int>(
        type, [](int size) { return std::make_shared<std::string>(size, 'x'); });
    EXPECT_TRUE(ReflectionHelper::TryResolveType(type));
    EXPECT_TRUE(ReflectionHelper::TryGetProperty(type, "Version", value));
    EXPECT_EQ(value, "1.2");
    EXPECT_TRUE(ReflectionHelper::TryGetProperty(type, "Count", value));
    // True says that the member exists, not that its type fits: Count holds an int, so the text is
    // emptied.
    EXPECT_EQ(value, "");
    EXPECT_EQ(ReflectionHelper::TryResolveStaticMethod<int(int)>(type, "Double")(4), 8);
    EXPECT_EQ(*ReflectionHelper::TryResolve<std::string>(type, 3), "xxx");
    // As a string length, -1 becomes a huge unsigned number, and std::string refuses it.
    EXPECT_FALSE(ReflectionHelper::TryResolve<std::string>(type, -1));    // the constructor throws
    // The only constructor added takes an int, so a call without arguments matches none.
    EXPECT_FALSE(ReflectionHelper::TryResolve<std::string>(type));
}

TEST(EventsUtil, CallsTheOthersAfterOneThatThrows) {
    engine::Event<int> event;
    int sum = 0;
    const engine::Subscription subscriptions[] = {
        event.Subscribe([&](int value) { sum += value; }),
        event.Subscribe([](int) { throw std::runtime_error("expected by the test"); }),
        event.Subscribe([&](int value) { sum += 10 * value; }),
    };
    // Without a log no handler is called at all.
    EventsUtil::SafeInvoke(event, nullptr, 1);
    EXPECT_EQ(sum, 0);
    EventsUtil::SafeInvoke(event, Sorvel::Log<engine::Event<int>>::Instance(), 1);
    // The first handler adds 1 and the third adds 10, although the second throws between them.
    EXPECT_EQ(sum, 11);
}

enum class Part { None = 0, A = 1, B = 2, C = 4, AC = 5 };
// The argument only selects the overload for Part; its value is not used. The table is built on
// the first call, and the returned reference stays valid after that.
static const engine::EnumNames& NamesOf(Part) {
    static const auto names = engine::MakeEnumNames<Part>(
        {{Part::None, "None"}, {Part::A, "A"}, {Part::B, "B"}, {Part::C, "C"}, {Part::AC, "AC"}});
    return names;
}

TEST(EnumUtils, ListsFlags) {
    // AC is 1 + 4, a union of two flags, so it is not listed as an individual one; None is listed
    // although it has no bit.
    EXPECT_THAT(EnumUtils::GetFlagsIndividual<Part>(), ElementsAre(Part::None, Part::A, Part::B, Part::C));
    EXPECT_THAT(EnumUtils::GetFlags(Part::AC, /*includeZero=*/false, /*includeUnions=*/false),
                ElementsAre(Part::A, Part::C));
    EXPECT_THAT(EnumUtils::GetFlags(Part::AC, /*includeZero=*/true, /*includeUnions=*/true),
                ElementsAre(Part::None, Part::A, Part::C, Part::AC));
}

TEST(UriUtils, ReadsAndAddsPairs) {
    // Both & and ; separate pairs, and empty pieces are skipped. The first = splits name from
    // value, nothing is decoded, a piece without a name gives its value as the name, and the part
    // after # is ignored.
    EXPECT_THAT(*UriUtils::GetQueryInfoList("http://a/b?a=1&b;;c=2=3&%20=+&=d#e=f"),
                ElementsAre(Pair("a", "1"), Pair("b", ""), Pair("c", "2=3"), Pair("%20", "+"), Pair("d", "")));
    EXPECT_FALSE(UriUtils::GetQueryInfoList("/b?a=1"));
    // The pairs go before the fragment, started by ? or, when the address already has a query as
    // below, by &.
    EXPECT_EQ(UriUtils::AddQueryInfoList("http://a/b#c", {{"x", "1"}, {"y", ""}}), "http://a/b?x=1&y=#c");
    EXPECT_EQ(UriUtils::AddQueryInfoList("http://a/b?w", {{"x", "1"}}), "http://a/b?w&x=1");
    EXPECT_EQ(UriUtils::AddQueryInfoList("http://a/b", {}), "http://a/b");
}

TEST(PropertyUpdatedNotifier, TellsRealChanges) {
    PropertyUpdatedNotifier<Part> notifier;
    std::vector<Part> told;
    const auto subscription = notifier.PropertyUpdated.Subscribe([&](Part property) { told.push_back(property); });
    std::string name = "old";
    // An equal value returns false and raises no event, which is why told holds only B at the end.
    EXPECT_FALSE(notifier.TryNotifyPropertyUpdated(name, "old", Part::A));
    EXPECT_TRUE(notifier.TryNotifyPropertyUpdated(name, "new", Part::B));
    EXPECT_EQ(name, "new");
    EXPECT_THAT(told, ElementsAre(Part::B));
}

}    // namespace Vantor::Core::Util
