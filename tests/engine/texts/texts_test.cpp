#include "engine/texts/texts.h"

#include <gmock/gmock.h>

#include "engine/base/culture.h"
#include "engine/base/text.h"
#include "engine/render/font_face.h"
#include "engine/scene/theme.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

using namespace engine;
using testing::ElementsAre, testing::EndsWith, testing::IsEmpty;

namespace {

TEST(Texts, OfTheGameAreWhole) { EXPECT_THAT(texts.Faults(), IsEmpty()); }

TEST(Texts, HaveOnlyLettersThatTheFontsHave) {
    std::string all = "çğıöşüâîûÇĞİÖŞÜ";
    for (const std::string& file : files::ListFiles("assets/texts")) all += files::ReadText(file);
    const auto look = [](FontFace& face, char32_t letter) {
        const FontFace::Measures& measures = face.Measure(letter);
        return std::array{measures.advance, measures.left, measures.right, measures.bottom, measures.top};
    };
    for (const char* style : {"button", "body", "label"}) {    // one of each weight
        const FontStyle& font = GetTheme().GetFont(style);
        FontFace& face = FontFace::Find(font.family, font.weight);
        const auto missing = look(face, U'中');
        for (std::size_t place = 0; place < all.size();) {
            const char32_t letter = NextCharacter(all, place);
            ASSERT_TRUE(letter < ' ' || look(face, letter) != missing)
                << font.weight << " lacks U+" << std::hex << std::uint32_t(letter);
        }
    }
}

TEST(Texts, AreFoundInTheCurrentLanguage) {
    const tests::TemporaryDirectory folder;
    files::WriteText(folder / "lobby.txt",
                     "# Greetings\nhello\n    tr  Merhaba,\\n<b>{0}</b> # 1\n    en  <b>{0}</b>, hello\n");
    files::WriteText(folder / "shell.txt", "ok\n\ttr\tTamam\n\ten\tOK\n");
    Texts texts(folder.Path());
    EXPECT_EQ(texts.Text("hello"), "Merhaba,\n<b>{0}</b> # 1");

    std::vector<std::string> heard;
    const auto listening =
        texts.LanguageChanged.Subscribe([&] { heard.push_back(texts.Text("ok") + Culture::Current().groupSeparator); });
    texts.SetLanguage("en");
    texts.SetLanguage("en");
    texts.SetLanguage("tr");
    EXPECT_THAT(heard, ElementsAre("OK,", "Tamam."));
    EXPECT_THROW(texts.SetLanguage("de"), std::invalid_argument);

    EXPECT_EQ(texts.Text("missing"), "missing");
    EXPECT_EQ(texts.TextOrEmpty("missing"), "");
    EXPECT_FALSE(texts.Has("missing"));
    EXPECT_TRUE(texts.Has("ok"));
}

TEST(Texts, AMissingFormIsTheOtherLanguages) {
    const tests::TemporaryDirectory folder;
    files::WriteText(folder / "a.txt", "half\n    tr  Yarım\nempty\n    tr\n    en  Empty\nnone\n");
    Texts texts(folder.Path());
    EXPECT_EQ(texts.Text("empty"), "Empty");
    texts.SetLanguage("en");
    EXPECT_EQ(texts.Text("half"), "Yarım");
    EXPECT_FALSE(texts.Has("none"));
    texts.SetLanguage("tr");
}

TEST(Texts, BothFormsHaveTheSameMarks) {
    const struct {
        const char *turkish, *english, *differing;
    } cases[] = {
        {"{0} kişi, {1:N0} çip", "{1:N0} chips, {0} people, {0} cups", ""},
        {"<link=\"{0}\">Bu</link> ve <link=\"{1}\">şu</link>", "<link=\"{1}\">That</link>, <link=\"{0}\">this</link>",
         ""},
        {"{{ 3 < 5 }} <3", "I <3 you }}", ""},
        {"{0:N0} çip", "{0} chips", "{0:N0}"},
        {"{0} çip", "{1} chips", "{0}"},
        {"{0} çip", "{0}} chips", "}"},
        {"{0} çip", "{0 chips", "{0 chips"},
        {"<link=\"a\">Bu</link>, <link=\"b\">şu</link>", "<link=\"a\">This</link>, <link=\"b\">that", "</link>"},
        {"<color=#FFF>Bu</color>", "<colour=#FFF>This</color>", "<color=#FFF>"},
    };
    const tests::TemporaryDirectory folder;
    for (const auto& [turkish, english, differing] : cases) {
        files::WriteText(folder / "a.txt", std::string("\nkey\n    tr  ") + turkish + "\n    en  " + english);
        const std::string fault = folder / "a.txt:2: key differs in " + differing + " between en and tr";
        EXPECT_EQ(Join(Texts(folder.Path()).Faults(), "\n"), *differing ? fault : "") << english;
    }
}

TEST(Texts, FaultsAreNamedWithTheirPlace) {
    const tests::TemporaryDirectory folder;
    files::WriteText(folder / "a.txt",
                     "ok\n    tr  Tamam\n    en  OK\n\nhalf\n    tr  Yarım\nempty\n    tr\n    en  Empty\n");
    files::WriteText(folder / "b.txt",
                     "ok\n    tr  Olur\n    en  Fine\nlast\n    tr  Son\n    en  Last\n    en  Final\n    fr  Fin\n");
    const Texts texts(folder.Path());
    EXPECT_THAT(texts.Faults(),
                ElementsAre(EndsWith("a.txt:1: ok stands in " + folder.Path() + "/b.txt:1 too"),
                            EndsWith("b.txt:7: a second text in en"), EndsWith("b.txt:8: fr is no language"),
                            EndsWith("a.txt:7: empty has no text in tr"), EndsWith("a.txt:5: half has no text in en")));
    EXPECT_EQ(texts.Text("ok"), "Tamam");
}

}    // namespace
