#include "core_runtime/results/Result.h"

#include <gtest/gtest.h>

#include "engine/base/errors.h"

namespace Vantor::Core::Util {

namespace {

enum class Fault { None, Broken };
const engine::EnumNames& NamesOf(Fault) {
    static const engine::EnumNames names = engine::MakeEnumNames<Fault>({{Fault::None, "None"}, {Fault::Broken, "Broken"}});
    return names;
}

using Reading = Result<int, Fault>;
const auto exception = std::make_exception_ptr(engine::FormatError("no digits"));

}  // namespace

TEST(ErrorInfo, TakesTheFirstMessageThereIs) {
    const auto inner = std::make_shared<ErrorInfo<>>("inner");
    EXPECT_EQ(ErrorInfo<Fault>(Fault::Broken, "", inner, exception).Message, "");
    EXPECT_EQ(ErrorInfo<Fault>(Fault::Broken, std::nullopt, inner, exception).Message, "Broken");
    EXPECT_EQ(ErrorInfo<std::shared_ptr<int>>(nullptr, std::nullopt, inner, exception).Message, "inner");
    EXPECT_EQ(ErrorInfo<>(std::nullopt, nullptr, exception).Message, "no digits");
    EXPECT_EQ(ErrorInfo<>().Message, "");
}

TEST(ErrorInfo, ShowsItsException) {
    const auto inner = std::make_shared<ErrorInfo<Fault>>(Fault::Broken, "at the bottom");
    EXPECT_EQ(ErrorInfo<std::string>("E7", "on top", inner).ToString(),
              "Error=E7, Message=on top.  Inner Error: \nError=Broken, Message=at the bottom.");
    EXPECT_EQ(ErrorInfo<int>(7, "on top", inner, exception).ToString(),
              "Error=7, Message=on top, Exception Type=engine.FormatError, Exception Message=no digits, Stack Trace: ");
}

TEST(Result, IsCheckedOnceItsOutcomeWasRead) {
    const Reading result = Reading::Success(5);
    const Reading same = result;
    EXPECT_EQ(result.SuccessValue(), 5);
    EXPECT_EQ(result.ToString(), "Success: 5");
    EXPECT_TRUE(result.PeekSuccessful());
    EXPECT_FALSE(result.IsErrorChecked());
    EXPECT_TRUE(same.IsSuccessful());
    EXPECT_TRUE(result.IsErrorChecked());
    EXPECT_FALSE(same.ResetErrorCheck().IsErrorChecked());
    EXPECT_FALSE(result.IsErrorChecked());
}

TEST(Result, GivesDefaultsForWhatItLacks) {
    EXPECT_EQ(Reading::Success(5).ErrorValue(), Fault::None);
    EXPECT_EQ(Reading::Error(Fault::Broken).SuccessValue(), 0);
    EXPECT_EQ(Reading::Error(Fault::Broken).ErrorValue(), Fault::Broken);
    EXPECT_EQ(Reading::Error(nullptr).ErrorInfo()->Message, "None");
}

}  // namespace Vantor::Core::Util
