/*
 * Checks how things are named and reported: types, enum members, errors with their traces, console
 * lines and GUIDs, and also the random numbers. The type names feed the error reports, which is
 * why the tests on errors expect dotted names. The trace test runs an outside program, addr2line,
 * on the running executable.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <sstream>
#include <thread>

#include "engine/base/console.h"
#include "engine/base/enum_names.h"
#include "engine/base/errors.h"
#include "engine/base/guid.h"
#include "engine/base/random.h"
#include "engine/base/type_name.h"
#include "engine/device/program.h"

namespace Vantor::Core {
// These types stand in a named namespace, outside the unnamed one, so that their full names are
// predictable.
template <class T> struct Box {};
struct Broken : std::runtime_error {
    using std::runtime_error::runtime_error;
};
}    // namespace Vantor::Core

namespace engine {
namespace {

using testing::ElementsAre;

TEST(TypeName, HasDots) {
    EXPECT_EQ(FullTypeName<Vantor::Core::Broken>(), "Vantor.Core.Broken");
    EXPECT_EQ(ShortTypeName<Vantor::Core::Broken>(), "Broken");
    EXPECT_EQ(ShortTypeName<Vantor::Core::Box<Vantor::Core::Broken>>(), "Box<Vantor.Core.Broken>");
}

TEST(EnumNames, MapBothWays) {
    // Deliberately unsorted and with two names for 2: members are sorted by value, the name listed
    // first is the one shown, and both can be read.
    const EnumNames names({{4, "Four"}, {1, "One"}, {0, "None"}, {2, "TWO"}, {2, "Two"}, {6, "Six"}});
    EXPECT_EQ(names.Members().front().name, "None");
    EXPECT_EQ(names.NameOf(2), "TWO");
    EXPECT_EQ(names.NameOf(9), "9");
    // 7 is taken apart from the largest member down, 6 and then 1, but written in ascending order.
    // In 9 the bit for 8 has no name, so the whole number is shown.
    EXPECT_EQ(names.FlagNamesOf(7), "One, Six");
    EXPECT_EQ(names.FlagNamesOf(0), "None");
    EXPECT_EQ(names.FlagNamesOf(9), "9");
    // Case and outer spaces don't matter, and a number is accepted even if no member has it.
    const std::pair<const char*, std::optional<std::int64_t>> cases[] = {
        {"one", 1}, {" SIX ", 6}, {"Two", 2}, {"5", 5}, {"-5", -5}, {"1x", {}}, {"ıx", {}}, {"", {}}};
    for (const auto& [text, value] : cases) EXPECT_EQ(names.ValueOf(text), value) << text;
}

TEST(Errors, AreToldWithTheirInnerOnes) {
    std::exception_ptr error;
    try {
        try {
            throw Vantor::Core::Broken("inner");
        } catch (...) { std::throw_with_nested(std::logic_error("outer")); }
    } catch (...) { error = std::current_exception(); }
    EXPECT_EQ(ToText(Describe(error)), "std.logic_error: outer\n  Vantor.Core.Broken: inner");
    // The second error is a plain int: it has no message, so only its type is told. The aggregate
    // takes its own message from the first.
    const AggregateError several({error, std::make_exception_ptr(5)});
    EXPECT_STREQ(several.what(), "outer");
    EXPECT_EQ(ToText(Describe(std::make_exception_ptr(several))),
              "engine.AggregateError: outer\n  std.logic_error: outer\n    Vantor.Core.Broken: inner\n  int");
}

// The throw happens inside the library's at(), so the trace has to reach back to this caller to
// name it.
void ReadWhatIsMissing() {
    std::map<int, int> none;
    none.at(7);
}

TEST(Errors, NameWhereTheyWereThrown) {
    std::exception_ptr error;
    // The thread has ended before its error is described, so the trace can't depend on the
    // throwing thread being alive.
    std::thread([&] {
        try {
            ReadWhatIsMissing();
        } catch (...) { error = std::current_exception(); }
    }).join();
    std::vector<std::exception_ptr> later(250);    // as other threads have theirs meanwhile
    for (std::exception_ptr& other : later) other = std::make_exception_ptr(0);
    const std::filesystem::path self = std::filesystem::read_symlink("/proc/self/exe");
    const std::string trace = Describe(error).trace;
    std::vector<std::string> arguments{"-Cfie", self};
    // The trace names a module and then its addresses. Only addresses that follow the program's
    // own file name are collected, since addr2line is given that executable alone.
    std::istringstream words(trace);
    bool isOfProgram = false;
    for (std::string word; words >> word;)
        if (!word.starts_with("0x")) isOfProgram = word == self.filename();
        else if (isOfProgram) arguments.push_back(word);
    EXPECT_THAT(RunProgram("addr2line", arguments).output, testing::HasSubstr("ReadWhatIsMissing")) << trace;
}

TEST(Console, SurvivesAListenerThatFailsOrAnswers) {
    std::vector<std::string> lines;
    // The listener's failure is itself written to the console, which calls the same failing
    // listener again; this must end instead of going round forever.
    const Subscription failing = console.Written.Subscribe([](auto&) { throw std::runtime_error("listener"); });
    const Subscription noting = console.Written.Subscribe([&](auto& line) { lines.push_back(line.text); });
    console.Plain("hello");
    EXPECT_THAT(lines, testing::Contains("hello"));
    EXPECT_THAT(lines, testing::Contains("std.runtime_error: listener"));
}

TEST(Guid, IsRandomOfVersion4) {
    const Guid guid = Guid::Random();
    EXPECT_THAT(guid.ToText(),
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    // The variant puts the bits 10 at the front of the last eight bytes, so as a signed number
    // they are negative.
    EXPECT_LT(guid.LastEight(), 0);
    EXPECT_NE(guid, Guid::Random());
    EXPECT_EQ(Guid().ToText(), "00000000-0000-0000-0000-000000000000");
}

TEST(Random, StaysInRangeAndRepeatsWithItsSeed) {
    // Both must be asked for the same things in the same order, or their sequences drift apart.
    Random a(7), b(7);
    bool sawFirst = false, sawLast = false;
    for (int i = 0; i < 2000; ++i) {
        const double share = a.Next();
        EXPECT_TRUE(share >= 0 && share < 1);
        EXPECT_EQ(share, b.Next());
        // Both ends are included, so five values are possible, and 2000 draws are ample to meet
        // the first and the last.
        const auto whole = a.Whole(-2, 2);
        EXPECT_TRUE(whole >= -2 && whole <= 2);
        EXPECT_EQ(whole, b.Whole(-2, 2));
        sawFirst |= whole == -2;
        sawLast |= whole == 2;
    }
    EXPECT_TRUE(sawFirst && sawLast);
}

}    // namespace
}    // namespace engine
