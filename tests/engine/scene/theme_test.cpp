/*
 * Holds the theme against the art kit's palette file, and checks the errors that faulty theme
 * files raise. The second test writes its cases one after the other to the same path and compares
 * the whole message.
 */
#include "engine/scene/theme.h"

#include <nlohmann/json.hpp>

#include "engine/scene/fields.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

using namespace engine;

namespace {

// It differs, too, when tools/make-theme wasn't run after a change of the palette.
TEST(Theme, GivesTheArtKitsLookInInterfaceUnits) {
    // The palette counts in pixels, the theme in units: a size of 24 there has to be 16 here.
    constexpr float pixelsPerUnit = 1.5f;
    const auto palette = nlohmann::json::parse(files::ReadText("assets/art/palette.json"));
    const std::string named = palette["roles"]["text_on_light"];
    Color color;
    // A role holds either a name from "colors" or a colour itself; a text that isn't found there
    // is read as it stands.
    FromField(palette["colors"].value(named, named), color);
    EXPECT_EQ(GetTheme().GetColor("text_on_light"), color);
    EXPECT_NEAR(GetTheme().GetSize("space_between_cards") * pixelsPerUnit, palette["spacing"]["between_cards"], 0.01);

    const auto& type = palette["type"];
    const FontStyle& font = GetTheme().GetFont("popup_title");
    EXPECT_EQ(font.family, type["family"].get<std::string>());
    EXPECT_EQ(font.weight, type["styles"]["popup_title"]["weight"].get<std::string>());
    EXPECT_NEAR(font.size * pixelsPerUnit, type["styles"]["popup_title"]["size"], 0.01);
}

TEST(Theme, ABrokenFileSaysWhereAndWhy) {
    const tests::TemporaryDirectory directory;
    const std::string path = directory / "theme.xml";
    // In most cases the flaw stands after a line break, so the number shows that the flawed
    // element is meant, not the root.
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
    // Has to come before the loop, while the file doesn't exist yet.
    EXPECT_EQ(errorOf(), path + ": No such file or directory");
    for (const auto& [text, reason] : cases) {
        files::WriteText(path, text);
        EXPECT_EQ(errorOf(), path + reason);
    }
}

}    // namespace
