/*
 * Checks the three ways of stating a condition. Preconditions return a result that carries a
 * composed message, MultiPreconditions gather such failures into one text of limited size, and
 * Assert throws unless a callback takes the exception. The callbacks are static and shared by the
 * whole process, so the tests that set one also see to it that it is switched off.
 */
#include <gmock/gmock.h>

#include "core_runtime/results/Assert.h"
#include "core_runtime/results/MultiPreconditions.h"

namespace Vantor::Core::ErrorHandling {

using testing::ElementsAre;

TEST(Preconditions, ComposeTheirText) {
    const std::string start = "Precondition Failed! Statement is not true.";
    // A missing and an empty message both add nothing to the fixed sentence. Numbered places are
    // filled from the arguments and doubled braces become single ones. A broken format is shown as
    // it stands, so that a bad message cannot hide the failure it describes.
    const struct {
        PreconditionsResult result;
        std::string text;
    } cases[] = {
        {Preconditions::True(false), start},
        {Preconditions::True(false, ""), start},
        {Preconditions::True(false, "at most {0} of {1}", 3, "jobs"), start + " at most 3 of jobs"},
        {Preconditions::True(false, "{{braces}}"), start + " {braces}"},
        {Preconditions::True(false, "{broken", 1), start + " {broken"},
        {Preconditions::NotNullOrEmpty("", "name"),
         "Precondition Failed! String is null or empty when it's supposed to be not null or empty. name"},
        {Preconditions::NotNull(std::shared_ptr<int>()),
         "Precondition Failed! Object is null when it's supposed to be not null."},
    };
    for (const auto& [result, text] : cases) {
        EXPECT_FALSE(result);
        EXPECT_EQ(result.ErrorMessage, text);
    }
}

TEST(Preconditions, KnowWhatIsThere) {
    // The difference between absent and empty matters below: NullStruct asks only whether there is
    // a value, so an empty text is not null there, though NullOrEmpty accepts it.
    const std::optional<std::string> absent, empty = "", set = "a";
    const char* const none = nullptr;
    EXPECT_TRUE(Preconditions::NullOrEmpty(absent) && Preconditions::NullOrEmpty(empty) &&
                Preconditions::NullOrEmpty(none));
    EXPECT_TRUE(Preconditions::NotNullOrEmpty(set) && Preconditions::NotNullOrEmpty(*set) &&
                Preconditions::NotNullOrEmpty("a"));
    EXPECT_TRUE(Preconditions::NullStruct(absent) && Preconditions::NotNullStruct(empty));
    // The address of an empty optional is still an address. NotNull judges the pointer, not what
    // it points to.
    EXPECT_TRUE(Preconditions::Null(none) && Preconditions::NotNull(&absent) && Preconditions::False(false));
    // A std::function without a target counts as null.
    EXPECT_FALSE(Preconditions::Null(&absent) || Preconditions::NotNull(std::function<void()>()) ||
                 Preconditions::False(true));
}

TEST(Preconditions, TellTheirCallback) {
    std::vector<std::string> told;
    // The callback refers to the local `told`, so it has to be disabled before the test ends. Only
    // failures reach it, so "fine" is not told.
    Preconditions::EnablePreconditionFailCallback([&](const std::string& text) { told.push_back(text); });
    Preconditions::True(true, "fine");
    Preconditions::False(true);
    Preconditions::DisablePreconditionFailCallback();
    Preconditions::False(true);
    EXPECT_THAT(told, ElementsAre("Precondition Failed! Statement is not false."));
}

TEST(MultiPreconditions, KeepSixteenMessagesAndCountTheRest) {
    MultiPreconditions checks;
    // Without a failure the combined result is a success.
    EXPECT_TRUE(checks.AsPreconditionsResult());
    std::string expected;
    for (int i = 0; i < 20; ++i) {
        EXPECT_FALSE(checks.True(false, "{0}", i));
        EXPECT_TRUE(checks.True(true));
        // The first 16 messages are kept, with ";\n" between them but not before the first.
        if (i < 16) expected += (i ? ";\n" : "") + *Preconditions::True(false, "{0}", i).ErrorMessage;
        // At i = 16 the seventeenth failure arrives and is only counted. After 20 failures the
        // count is 20 - 16 = 4.
        if (i == 16) { EXPECT_EQ(checks.ErrorMessage(), expected + "\n1 additional error messages not included"); }
    }
    EXPECT_EQ(checks.AsPreconditionsResult().ErrorMessage, expected + "\n4 additional error messages not included");
}

TEST(MultiPreconditions, CutALongMessage) {
    MultiPreconditions checks;
    checks.CheckForFailure({std::string(8192, 'a')});
    // Exactly 8192 characters still fit and are left uncut.
    EXPECT_EQ(checks.ErrorMessage(), std::string(8192, 'a'));
    checks.CheckForFailure({std::string(10'000, 'b')});
    // The limit holds for each message by itself. The second is cut to 8189 characters plus three
    // dots, which is 8192 again.
    EXPECT_EQ(checks.ErrorMessage(), std::string(8192, 'a') + ";\n" + std::string(8189, 'b') + "...");
}

TEST(Assert, ThrowsUnlessACallbackTakesIt) {
    namespace Assert = Util::Assert;
    std::vector<std::string> told;
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[] { Assert::Fail(); }, "Should not reach this point."},
        {[] { Assert::True(false, "{0} left", 2); }, "2 left"},
        {[] { Assert::Equal(1, 2); }, "1 expected, but 2 actual."},
        {[] { Assert::NotEqual(1, 1); }, "1 is equal to expected."},
    };
    for (const auto& [fail, text] : cases) {
        try {
            fail();
            // Reached only when the assertion did not throw.
            ADD_FAILURE() << text;
        } catch (const Util::AssertionException& exception) {
            EXPECT_EQ(exception.what(), "Assertion Failed! " + text);
        }
    }
    Assert::EnableAssertCallback([&](const Util::AssertionException& exception) {
        // The callback switches itself off first, so it takes one failure and the next Fail throws
        // again.
        Assert::DisableAssertCallback();
        told.push_back(exception.what());
    });
    Assert::Fail();
    EXPECT_THROW(Assert::Fail(), Util::AssertionException);
    EXPECT_THAT(told, ElementsAre("Assertion Failed! Should not reach this point."));
    // Two null pointers are equal, and these two calls must pass without throwing.
    Assert::Equal(std::shared_ptr<int>(), std::shared_ptr<int>());
    Assert::NotEqual(1, 2);
}

}    // namespace Vantor::Core::ErrorHandling
