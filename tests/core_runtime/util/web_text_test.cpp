/*
 * Checks web encoding and decoding where a plain table of cases would not reach: another byte
 * encoding, surrogate pairs, repeated and very many query names, and a replaced encoder. Each test
 * calls HttpUtility directly; the last one also swaps the shared encoder and must restore it.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "core_runtime/util/HttpEncoder.h"
#include "core_runtime/util/HttpUtility.h"
#include "engine/base/text.h"

namespace Vantor::Core::Util {
namespace {

const HttpUtility::Encoding latin1 = {[](std::string_view text) {
                                          std::string bytes;
                                          // Each UTF-16 unit is cut to its low byte, so only
                                          // characters up to U+00FF survive.
                                          for (const char16_t unit : engine::ToUtf16(text))
                                              bytes += static_cast<char>(unit);
                                          return bytes;
                                      },
                                      [](std::string_view bytes) {
                                          std::u16string text;
                                          // Where char is signed, 0xE7 would widen to 0xFFE7
                                          // without this cast.
                                          for (const char byte : bytes) text += static_cast<unsigned char>(byte);
                                          return engine::FromUtf16(text);
                                      }};

TEST(HttpUtility, TakesOtherEncodingsAndBytes) {
    EXPECT_EQ(HttpUtility::UrlEncode("ç a", latin1), "%e7+a");
    // Only the escape %e7 goes through the encoding. The literal ğ and %u011f are kept although
    // latin1 lacks that letter, and %zz stays because it is not hexadecimal.
    EXPECT_EQ(HttpUtility::UrlDecode("ğ%e7+%u011f%zz", latin1), "ğç ğ%zz");
    EXPECT_EQ(HttpUtility::UrlDecode("%ff%c3%a7"), "\uFFFDç");
    EXPECT_EQ(HttpUtility::UrlDecodeToBytes("%ff"), engine::Bytes{0xFF});
    EXPECT_EQ(HttpUtility::ParseQueryString("a=%e7", latin1).Get("a"), "ç");
    EXPECT_EQ(HttpUtility::UrlDecode(std::nullopt), std::nullopt);
}

TEST(HttpUtility, ReferencesMayMakeOneCharacterTogether) {
    // 55357 and 56832 are 0xD83D and 0xDE00, two halves that form U+1F600. A lone half becomes
    // U+FFFD, a number above 0xFFFF is rewritten in decimal, and zero, empty or overflowing
    // numbers stay as they are.
    const std::pair<const char*, const char*> cases[] = {
        {"&#55357;&#56832;", "😀"},
        {"&#xD83D;", "\uFFFD"},
        {"&#x1F600;", "&#128512;"},
        {"&#0;&#;&#x;", "&#0;&#;&#x;"},
        {"&#99999999999999999999999;", "&#99999999999999999999999;"},
    };
    for (const auto& [text, decoded] : cases) EXPECT_EQ(HttpUtility::HtmlDecode(text), decoded);
}

TEST(HttpUtility, AQueryMayNameAValueTwice) {
    const auto query = HttpUtility::ParseQueryString("a=1&b&a=2&");
    EXPECT_EQ(query.Get("a"), "1,2");
    // A piece without = is a value with no name, and the final & adds an empty one, hence "b" and
    // a comma.
    EXPECT_EQ(query.Get(std::nullopt), "b,");
    EXPECT_EQ(query.Get("b"), std::nullopt);
    EXPECT_EQ(query.ToString(), "a=1%2c2&=b%2c");
}

// A linear search for each new name would exceed the test's time limit.
TEST(HttpUtility, AQueryMayHaveVeryManyNames) {
    std::string text;
    for (int i = 0; i < 100'000; ++i) text += std::to_string(i) + "=x&";
    const auto query = HttpUtility::ParseQueryString(text + "5=y");
    EXPECT_EQ(query.Size(), 100'000u);
    EXPECT_EQ(query.Get("5"), "x,y");
}

TEST(HttpUtility, UsesTheInstalledEncoder) {
    struct Loud : HttpEncoder {
        std::string HtmlEncode(std::string_view text) const override { return engine::ToUpper(text); }
    };
    HttpEncoder::SetCurrent(std::make_shared<Loud>());
    std::ostringstream page;
    HttpUtility::HtmlEncode("a<", page);
    // The default must be back before the next line encodes true and before other tests run.
    HttpEncoder::SetCurrent(HttpEncoder::Default());
    EXPECT_EQ(page.str() + HttpUtility::HtmlEncode(true), "A<True");
    EXPECT_THROW(HttpEncoder::SetCurrent(nullptr), std::invalid_argument);
}

}    // namespace
}    // namespace Vantor::Core::Util
