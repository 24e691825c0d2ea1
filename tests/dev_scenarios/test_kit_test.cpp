// What the tests of all screens rely on.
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
    EXPECT_NONFATAL_FAILURE(Press("Below"), "Below lies under");
    EXPECT_THROW(Press("Content"), std::runtime_error) << "there are two";
    EXPECT_THROW(WaitFor("Nothing", 1), std::runtime_error);

    Tessaro::Logger::Error("out of tea");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(HasSubstr("out of tea")));

    Resize(320, 180);
    TakePicture(folder / "screen.png");
    EXPECT_THAT(engine::files::ReadText(folder / "screen.png"), testing::StartsWith("\x89PNG"));
}

}    // namespace
