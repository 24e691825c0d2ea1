/*
 * Checks the types that carry an outcome instead of throwing: ErrorInfo, Result, Option and
 * Either, with the helpers that transform them. An ErrorInfo finds its message from several
 * sources, and a Result holds one when it failed. Copies of a Result share the mark that says
 * whether somebody looked at the outcome, and tracking uses this mark to find forgotten failures.
 * Failures are also announced to subscribers when they are made. The tracking switch and the
 * events are static, so they are shared between tests.
 */
#include <gmock/gmock.h>

#include "core_runtime/results/Option.h"
#include "core_runtime/results/ResultExtensions.h"
#include "engine/base/errors.h"

namespace Vantor::Core::Util {

using testing::ElementsAre;

// None comes first and so has the value 0, which makes it the default error of a successful
// result.
enum class Fault { None, Broken, Lost };
// The argument only selects the overload for this enum; its value is not used.
static const engine::EnumNames& NamesOf(Fault) {
    // Built on the first call and kept, so the returned reference stays valid.
    static const auto names =
        engine::MakeEnumNames<Fault>({{Fault::None, "None"}, {Fault::Broken, "Broken"}, {Fault::Lost, "Lost"}});
    return names;
}

using Reading = Result<int, Fault>;
static const auto exception = std::make_exception_ptr(engine::FormatError("no digits"));

TEST(ErrorInfo, TakesTheFirstMessageThereIs) {
    const auto inner = std::make_shared<ErrorInfo<>>("inner");
    // The sources are tried in order: the given message, the error's own text, the inner error,
    // the exception. An empty message counts as given and stops the search, while nullopt lets it
    // go on to "Broken".
    EXPECT_EQ(ErrorInfo<Fault>(Fault::Broken, "", inner, exception).Message, "");
    EXPECT_EQ(ErrorInfo<Fault>(Fault::Broken, std::nullopt, inner, exception).Message, "Broken");
    // A null error has no text of its own, so the inner error's message is next.
    EXPECT_EQ(ErrorInfo<std::shared_ptr<int>>(nullptr, std::nullopt, inner, exception).Message, "inner");
    EXPECT_EQ(ErrorInfo<>(std::nullopt, /*innerError=*/nullptr, exception).Message, "no digits");
    EXPECT_EQ(ErrorInfo<>().Message, "");
}

// With an exception present its type, message and trace are shown and the inner error is left out.
// Without one the inner error follows on a line of its own.
TEST(ErrorInfo, ShowsItsExceptionOrItsInnerError) {
    const auto inner = std::make_shared<ErrorInfo<Fault>>(Fault::Broken, "at the bottom");
    EXPECT_EQ(ErrorInfo<std::string>("E7", "on top", inner).ToString(),
              "Error=E7, Message=on top.  Inner Error: \nError=Broken, Message=at the bottom.");
    EXPECT_EQ(ErrorInfo<int>(7, "on top", inner, exception).ToString(),
              "Error=7, Message=on top, Exception Type=engine.FormatError, Exception Message=no digits, Stack Trace: " +
                  engine::Describe(exception).trace);
}

TEST(Result, IsCheckedOnceItsOutcomeWasRead) {
    const Reading result = Reading::Success(5);
    // The copy shares its check mark with the original, which the checks below depend on.
    const Reading same = result;
    // Reading the value, printing and peeking do not count as checking. IsSuccessful does, and
    // asking the copy also marks the original.
    EXPECT_EQ(result.SuccessValue(), 5);
    EXPECT_EQ(result.ToString(), "Success: 5");
    EXPECT_TRUE(result.PeekSuccessful());
    EXPECT_FALSE(result.IsErrorChecked());
    EXPECT_TRUE(same.IsSuccessful());
    EXPECT_TRUE(result.IsErrorChecked());
    // Resetting clears the mark, and DropErrors sets it without anybody asking for the outcome.
    EXPECT_FALSE(same.ResetErrorCheck().IsErrorChecked());
    EXPECT_TRUE(ResultHelper::DropErrors(same).IsErrorChecked());
}

TEST(Result, GivesDefaultsForWhatItLacks) {
    // What a result lacks is given as the default value of its type: None for the error, 0 for the
    // number.
    EXPECT_EQ(Reading::Success(5).ErrorValue(), Fault::None);
    EXPECT_EQ(Reading::Error(Fault::Broken).SuccessValue(), 0);
    EXPECT_EQ(Reading::Error(nullptr).ErrorInfo()->Message, "None");
    EXPECT_EQ(Result<>::Error("text").ErrorValue<std::string>(), "text");
    // The error is a text, so asking for it as an int gives 0 instead of throwing.
    EXPECT_EQ(Result<>::Error("text").ErrorValue<int>(), 0);
}

TEST(Result, TellsEachFailureAsItIsMade) {
    std::vector<std::string> told;
    // Declared after `told`, so it is destroyed before the vector that its callback writes to.
    const auto subscription =
        Result<>::AnyError.Subscribe([&](const Result<>& result) { told.push_back(result.ToString()); });
    const Reading failed = Reading::Error(Fault::Lost, "gone");
    Reading::Success(1);
    // Mapping a failure does not call the function. It makes a new result around the same
    // ErrorInfo, and as this is a new failure, it is told a second time.
    const auto mapped = ResultExtensions::Map(failed, [](int value) { return std::to_string(value); });
    EXPECT_EQ(mapped.ErrorInfo(), failed.ErrorInfo());
    EXPECT_THAT(told, ElementsAre("Error: Error=Lost, Message=gone.", "Error: Error=Lost, Message=gone."));
}

TEST(Result, TrackingFindsFailuresThatNobodyLookedAt) {
    // Switched on only while the three results below are made.
    Result<>::TrackAllResults = true;
    Reading::Success(1);
    // Discarding counts as looking, so this failure is not reported later.
    Reading::Error(Fault::Broken).DiscardErrors();
    const Reading forgotten = Reading::Error(Fault::Lost);
    Result<>::TrackAllResults = false;
    std::vector<Result<>> told;
    const auto subscription =
        Result<>::UncheckedError.Subscribe([&](const Result<>& result) { told.push_back(result); });
    // All three were tracked, but the success and the discarded failure are passed over, which
    // leaves `forgotten`. Draining also empties the list, so a second call finds nothing.
    EXPECT_EQ(Result<>::DrainTrackedResults().size(), 3u);
    EXPECT_THAT(told, ElementsAre(forgotten));
    EXPECT_TRUE(Result<>::DrainTrackedResults().empty());
}

TEST(ResultExtensions, WorkOnSuccessAndFailure) {
    using namespace ResultExtensions;
    const Reading good = Reading::Success(4),
                  bad = Reading::Error(Fault::Broken, "told", /*innerError=*/nullptr, exception);
    // And gives the failure if there is one, Or gives the success, whichever side it is on.
    EXPECT_EQ(And(good, bad), bad);
    EXPECT_EQ(And(bad, good), bad);
    EXPECT_EQ(Or(good, bad), good);
    EXPECT_EQ(Or(bad, good), good);
    EXPECT_EQ(Map(good, [](int value) { return value / 8.0; }).SuccessValue(), 0.5);

    const auto toText = [](Fault fault) { return "fault " + engine::EnumName(fault); };
    EXPECT_EQ(MapError(good, toText).SuccessValue(), 4);
    // The new error brings its own message: "told" is gone, and so is the exception.
    EXPECT_EQ(MapError(bad, toText).ToString(), "Error: Error=fault Broken, Message=fault Broken.");
    EXPECT_EQ(Match(good, [](int value) { return std::to_string(value); }, toText), "4");
    EXPECT_EQ(Match(bad, [](int value) { return std::to_string(value); }, toText), "fault Broken");

    // A failure gives the type's default, here 0, unless the caller names another value.
    EXPECT_EQ(SuccessOrDefault(bad), 0);
    EXPECT_EQ(SuccessOrElse(bad, 9), 9);
    EXPECT_EQ(SuccessOrThrow(good), 4);
    EXPECT_THROW(SuccessOrThrow(bad), std::runtime_error);
}

TEST(Option, ComparesByItsValueAlone) {
    using Text = Option<std::shared_ptr<std::string>>;
    // None holds the default value, so for int it equals Some(0). Equal objects must have equal
    // hashes, or hashed containers would not find them.
    EXPECT_EQ(Option<int>::Some(0), Option<int>::None());
    EXPECT_EQ(std::hash<Option<int>>()(Option<int>::Some(0)), std::hash<Option<int>>()(Option<int>::None()));
    // Create treats null as nothing, while Some takes it as a value that is set.
    EXPECT_FALSE(Text::Create(nullptr).IsSet());
    EXPECT_TRUE(Text::Some(nullptr).IsSet());
    EXPECT_EQ(Text::Some(nullptr).ToString(), "Some()");
}

TEST(Option, CanBeMappedFilteredAndLookedUp) {
    const auto three = Option<int>::Some(3), none = Option<int>::None();
    const auto isOdd = [](int value) { return value % 2 == 1; };
    const std::map<int, std::string> names{{3, "three"}};
    EXPECT_TRUE(three.Filter(isOdd).Contains(3));
    EXPECT_FALSE(Option<int>::Some(4).Filter(isOdd).IsSet());
    // Although None equals Some(0), it does not contain 0, and its value is not shown to a
    // predicate.
    EXPECT_FALSE(none.Contains(0) || none.Exists([](int) { return true; }));
    // Mapping to a null pointer still leaves the option set.
    EXPECT_TRUE(three.Map([](int) { return std::shared_ptr<int>(); }).IsSet());
    EXPECT_EQ(three.FlatMap([](int value) { return Option<double>::Some(value / 2.0); }).Value(), 1.5);
    // A key that is missing from the map gives None, as 4 does below.
    EXPECT_EQ(three.FlatLookup(names).ToString(), "Some(three)");
    EXPECT_EQ(Option<int>::Some(4).FlatLookup(names).ToString(), "None");
    EXPECT_EQ(none.ValueOrElse(7), 7);

    using namespace OptionExtensions;
    EXPECT_THAT(Flatten(std::vector{Option<int>::Some(1), none, three}), ElementsAre(1, 3));
    EXPECT_THAT(FlattenValues(std::map<char, Option<int>>{{'a', none}, {'b', three}}), ElementsAre(std::pair('b', 3)));
    // Only the first element is looked at: it is null, so the result is unset even though the
    // second has a value.
    EXPECT_FALSE(FirstOption(std::vector{std::shared_ptr<int>(), std::make_shared<int>(1)}).IsSet());
    EXPECT_FALSE(FirstOption(std::vector<int>()).IsSet());
}

TEST(Either, KnowsItsSide) {
    using Same = Either<int, int>;
    // The side is part of the comparison, even when both sides have the same type and value.
    EXPECT_NE(Same::Left(1), Same::Right(1));
    EXPECT_EQ(Same::Right(1), Same::Right(1));
    const Either<int, std::string> text("a");
    EXPECT_EQ(text.ToString(), "Either(Right(a))");
    EXPECT_EQ(
        text.Match([](int) { return 0; }, [](const std::string& value) { return static_cast<int>(value.size()); }), 1);
}

}    // namespace Vantor::Core::Util
