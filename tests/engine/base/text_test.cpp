#include "engine/base/text.h"

#include <gtest/gtest.h>

using namespace std::string_literals;

namespace engine {

TEST(Text, CountsAndCutsInSixteenBitUnits) {
    const std::string text = "ağ😀b";    // 1, 1, 2 and 1 units
    EXPECT_EQ(Utf16Length(text), 5u);
    EXPECT_EQ(CutUtf16(text, 3), "ağ");
    EXPECT_EQ(CutUtf16(text, 4), "ağ😀");
    EXPECT_EQ(CutUtf16(text, 99), text);
    EXPECT_EQ(CutSigns("ağ👍🏽b", 5), "ağ");    // the thumb and its colour are 2 units each
    EXPECT_EQ(CutSigns("ağ👍🏽b", 6), "ağ👍🏽");
    EXPECT_EQ(CutSigns(text, 99), text);
}

TEST(Text, GoesToUtf16AndBack) {
    const std::string text = "İ\0€😀"s;
    EXPECT_EQ(ToUtf16(text), u"İ\0€😀"s);
    EXPECT_EQ(FromUtf16(ToUtf16(text)), text);
    EXPECT_EQ(FromUtf16(u"a\xD83D"
                        u"b\xDE00"),
              "a�b�");
}

TEST(Text, BrokenBytesBecomeOneSignEach) {
    const std::pair<std::string, std::string> cases[] = {
        {"a\xFFz", "a�z"},
        {"\xC0\xAF", "��"},    // a slash in two bytes
        {"\xE2\x82", "�"},     // the Euro sign cut short
        {"\xE2\x82z", "�z"},
        {"\xED\xA0\x80", "���"},         // half a surrogate pair
        {"\xF4\x90\x80\x80", "����"},    // past the last character
        {"çok \xF0\x9F\x98\x80", "çok 😀"},
    };
    for (const auto& [broken, repaired] : cases) EXPECT_EQ(RepairUtf8(broken), repaired);
}

TEST(Text, ASignMayHaveSeveralCharacters) {
    const std::string signs[] = {
        "a",  "ğ",    "s\u0327", "👍🏽", "👨‍👩‍👧", "👩🏾‍🚀", "😀", "😀", "🇹🇷", "🇩🇪", "❤️", "1️⃣",
        "\n", "\xFF", "ب",       "z"};
    std::string text;
    for (const std::string& sign : signs) text += sign;
    std::size_t position = 0;
    for (const std::string& sign : signs) {
        const std::size_t start = position;
        SkipSign(text, position);
        EXPECT_EQ(text.substr(start, position - start), sign);
    }
}

TEST(Text, LetterCaseFollowsTheCulture) {
    EXPECT_EQ(ToUpper("ışık ilgi ğüşöç"), "ıŞıK ILGI ĞÜŞÖÇ");
    EXPECT_EQ(ToLower("IŞIK İLGİ ĞÜŞÖÇ"), "işik İlgİ ğüşöç");
    EXPECT_EQ(ToUpper("ışık ilgi", Culture::TrTr()), "IŞIK İLGİ");
    EXPECT_EQ(ToLower("IŞIK İLGİ", Culture::TrTr()), "ışık ilgi");
    EXPECT_TRUE(EqualsIgnoringCase("Content-ID", "content-id"));
    EXPECT_TRUE(EqualsIgnoringCase("Ğ", "ğ"));
    EXPECT_FALSE(EqualsIgnoringCase("ID", "ıd"));
    EXPECT_FALSE(EqualsIgnoringCase("a", "ab"));
}

TEST(Text, SplitsJoinsTrimsAndReplaces) {
    using Parts = std::vector<std::string>;
    EXPECT_EQ(Split(",a,,b,", ","), (Parts{"", "a", "", "b", ""}));
    EXPECT_EQ(Split(",a,,b,", ",", /*skipEmpty=*/true), (Parts{"a", "b"}));
    EXPECT_EQ(Split("", ","), Parts{""});
    EXPECT_EQ(Split("a::b:", "::"), (Parts{"a", "b:"}));
    EXPECT_EQ(Join({"a", "", "b"}, ", "), "a, , b");
    EXPECT_EQ(Trim("\u00A0\t a b\u2003\n"), "a b");
    EXPECT_EQ(Trim(" \u3000"), "");
    EXPECT_EQ(Replace("aaa", "aa", "a"), "aa");
    EXPECT_EQ(Replace("a?b?", "?", ""), "ab");
    EXPECT_EQ(Replace("ab", "", "x"), "ab");
}

TEST(Culture, IsFoundByCode) {
    EXPECT_EQ(Culture::Get("tr").groupSeparator, ".");
    EXPECT_EQ(Culture::Get("en-us").currencySymbol, "$");
    EXPECT_EQ(Culture::Get(""), Culture::Invariant());
    EXPECT_THROW(Culture::Get("xx"), std::invalid_argument);
}

}    // namespace engine
