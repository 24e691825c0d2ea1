/*
 * Drives the whole client as a player would, then tries out the test kit itself. The first test
 * chats, stores a number and restarts; the second provokes the kit's own failure reports; the last
 * checks how enum values are printed. Client tests start the client first, then reach nodes by
 * name and services by type.
 */
#include <gtest/gtest-spi.h>

#include "engine/storage/files.h"
#include "shell/prefs/IPrefs.h"
#include "table/model/InfoBarModel.h"
#include "tests/support/client/whole_client_fixture.h"

namespace {

using TestKit = tests::WholeClientTest;
using Tessaro::ContextType;
using testing::HasSubstr;

TEST_F(TestKit, PlaysAPersonWhoChatsAndComesBackAfterARestart) {
    Start();
    WaitUntilAt(ContextType::Game);
    Get<Tessaro::InfoBarModel>()->AddMessage("of the table's context");
    WaitUntil([] { return TextOf("Toast/Text") == "of the table's context"; });

    Press("ChatButton");
    TypeInto("Field", "Selam");
    PressKey(engine::Key::Enter);
    EXPECT_THAT(Log(), HasSubstr(R"(>>> {"command":1011,"message":"Selam"})"));

    Get<Tessaro::IPrefs>()->SetData("Visits", 1);
    // The reference doesn't keep the node alive: it has to turn false once Restart has ended the
    // old client. The assertion comes first, since a button that was never found would pass the
    // later check too.
    const engine::Ref<const engine::Node> formerButton = Find("ChatButton");
    ASSERT_TRUE(formerButton);
    Restart();
    EXPECT_FALSE(formerButton);
    EXPECT_EQ(Get<Tessaro::IPrefs>()->GetData("Visits", 0), 1);
    WaitFor("ChatButton");
}

TEST_F(TestKit, NoticesACoveredButtonAnErrorAndWhatNeverComes) {
    StartAtLogin();
    Load(R"(<node><Canvas layer="TopUI"/>
                <include view="Button" name="Below"/><include view="Button" name="Above"/>
            </node>)");
    // A covered button is reported as an ordinary test failure, which this macro catches, while an
    // ambiguous name throws.
    EXPECT_NONFATAL_FAILURE(Press("Below"), "Below lies under");
    EXPECT_THROW(Press("Content"), std::runtime_error) << "there are two";
    try {
        WaitFor("Nothing", 1);
        ADD_FAILURE() << "it came";
    } catch (const std::exception& failure) {
        EXPECT_THAT(failure.what(), testing::MatchesRegex("tests/dev_scenarios/test_kit_test.cpp:[0-9]+: "
                                                          "waited 1 seconds in vain for Nothing; open screens: "
                                                          "LoginView, .*"));
    }

    Tessaro::Logger::Error("out of tea");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(HasSubstr("out of tea")));

    Resize(320, 180);
    TakePicture(folder / "screen.png");
    EXPECT_THAT(engine::files::ReadText(folder / "screen.png"), testing::StartsWith("\x89PNG"));
}

enum class Colour { None = -1, Red, Green = 3 };

TEST(EnumPrinter, NamesTheMembers) {
    // Red follows None = -1 and so is 0. No member has the value 2, so it is printed as a number.
    EXPECT_EQ(testing::PrintToString(std::vector{Colour::None, Colour::Green, static_cast<Colour>(2)}),
              "{ None, Green, 2 }");
    EXPECT_EQ(testing::PrintToString(Tessaro::ViewName::StoreView), "StoreView");    // a large number
}

}    // namespace
