#include "engine/base/regex.h"

#include <gmock/gmock.h>

#include "engine/base/errors.h"

namespace engine {
namespace {

TEST(Regex, FindsAMatchAnywhereWithItsGroups) {
    EXPECT_EQ(Regex(R"re("command":(\d+))re").Find(R"({"a":1,"command":4008,"command":2})")->at(1), "4008");
    EXPECT_THAT(*Regex("(a)|(b)").Find("xb"), testing::ElementsAre("b", std::nullopt, "b"));
    EXPECT_TRUE(Regex(".+@.+[.].+").Matches("ayşe@örnek.com"));
    EXPECT_TRUE(Regex("SOCKET", /*ignoreCase=*/true).Matches("Net.Socket"));
    EXPECT_FALSE(Regex("[^\\s\\S]").Matches("anything"));
    EXPECT_TRUE(Regex("b$").Matches("\xff\xfe ab"));    // broken UTF-8
}

TEST(Regex, ABadPatternIsAnErrorAndAnEndlessOneGivesUp) {
    EXPECT_THROW(Regex("(a"), FormatError);
    EXPECT_FALSE(Regex("^(a+)+$").Matches(std::string(60, 'a') + "b"));
}

}    // namespace
}    // namespace engine
