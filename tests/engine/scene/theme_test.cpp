#include "engine/scene/theme.h"

#include "engine/scene/fields.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

using namespace engine;

namespace {

TEST(Theme, GivesTheArtKitsLookInInterfaceUnits) {
    EXPECT_EQ(GetTheme().GetColor("text_on_light"), Color::FromBytes(0x12, 0x30, 0x3A));    // named by its role
    EXPECT_EQ(GetTheme().GetSize("space_between_cards"), 16);
    EXPECT_EQ(GetTheme().GetFont("popup_title").weight, "Black");
    EXPECT_EQ(GetTheme().GetFont("popup_title").size, 32);
}

TEST(Theme, ABrokenFileSaysWhereAndWhy) {
    const tests::TemporaryDirectory directory;
    const std::string path = directory / "theme.xml";
    const std::pair<const char*, const char*> cases[] = {
        {"<theme>\n<color name='a' value='red'/></theme>", ":2: red is no colour"},
        {"<theme>\n<color name='a'/></theme>", ":2: value is not set"},
        {"<theme>\n<size name='a' value='b'/></theme>", ":2: b is no number"},
        {"<theme><size name='a' value='1'/>\n<size name='a' value='2'/></theme>", ":2: a second size is called a"},
        {"<theme>\n<colour name='a'/></theme>", ":2: a theme has no colour"},
        {"<theme>", ":1: Start-end tags mismatch"},
    };
    const auto errorOf = [&] {
        try {
            Theme{path};
            return std::string();
        } catch (const FieldError& error) { return std::string(error.what()); }
    };
    EXPECT_EQ(errorOf(), path + ": No such file or directory");
    for (const auto& [text, reason] : cases) {
        files::WriteText(path, text);
        EXPECT_EQ(errorOf(), path + reason);
    }
}

}    // namespace
