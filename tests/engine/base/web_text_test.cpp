#include "engine/base/web_text.h"

#include <gtest/gtest.h>

#include "tests/support/vectors.h"

namespace engine {
namespace {

TEST(WebText, IsEncodedAndDecodedAsExpected) {
    for (const auto& vector : tests::Vectors("encoding.json", "url encode"))
        EXPECT_EQ(FormEncode(vector["value"].get<std::string>(), /*upperCase=*/false),
                  vector["gives"].get<std::string>())
            << vector;
    for (const auto& vector : tests::Vectors("encoding.json", "url decode"))
        EXPECT_EQ(PercentDecode(vector["value"].get<std::string>()), vector["gives"].get<std::string>()) << vector;
    EXPECT_EQ(FormEncode("a/ş"), "a%2F%C5%9F");
    EXPECT_EQ(PercentDecode("%ud83d%ude00+%u00", /*plusIsBlank=*/false), "😀+%u00");
    EXPECT_STREQ(HtmlEntity("thetasym"), "ϑ");
    EXPECT_STREQ(HtmlEntity("AElig"), "Æ");
    EXPECT_STREQ(HtmlEntity("zwnj"), "\u200c");
    EXPECT_EQ(HtmlEntity("apos"), nullptr);
}

TEST(Uri, IsTakenApart) {
    const auto uri = Uri::Parse("HTTPS://user:secret@Example.COM:8443/a%20b/c?x=1&y=a+b%26&z&x=2#part");
    ASSERT_TRUE(uri);
    EXPECT_TRUE(uri->isAbsolute);
    EXPECT_EQ(uri->scheme, "https");
    EXPECT_EQ(uri->host, "example.com");
    EXPECT_EQ(uri->port, 8443);
    EXPECT_EQ(uri->path, "/a%20b/c");
    EXPECT_EQ(uri->fragment, "part");
    EXPECT_EQ(uri->query, "x=1&y=a+b%26&z&x=2");

    const std::tuple<const char*, const char*, int, const char*> hosts[] = {
        {"tcp://10.0.0.1:9339", "10.0.0.1", 9339, ""},
        {"http://[::1]:80/x", "[::1]", 80, "/x"},
        {"okey://table/5", "table", -1, "/5"},
        {"file:///etc/x", "", -1, "/etc/x"},
        {"mailto:a@b.c", "", -1, "a@b.c"},
    };
    for (const auto& [text, host, port, path] : hosts) {
        const auto each = Uri::Parse(text);
        ASSERT_TRUE(each) << text;
        EXPECT_TRUE(each->isAbsolute);
        EXPECT_EQ(std::tie(each->host, each->port, each->path), std::make_tuple(host, port, path)) << text;
    }
    for (const char* relative : {"images/a.png?size=2", "/a:b", "?x=1"}) {
        const auto each = Uri::Parse(relative);
        EXPECT_TRUE(each && !each->isAbsolute) << relative;
    }
}

TEST(Uri, ABadOneSaysWhy) {
    const std::pair<const char*, const char*> cases[] = {
        {" ", "The address is empty."},
        {"http://a/\r\nHost: b", "The address holds a control character."},
        {"http:///path", "The address has no valid host."},
        {"http://a b/", "The address has no valid host."},
        {"http://[::1/", "The address has no valid host."},
        {"http://a:70000/", "The address has no valid port."},
        {"http://a:8x/", "The address has no valid port."},
        {"1a://b", "The address has no valid scheme."},
    };
    for (const auto& [text, expected] : cases) {
        std::string reason;
        EXPECT_FALSE(Uri::Parse(text, &reason)) << text;
        EXPECT_EQ(reason, expected) << text;
    }
}

}    // namespace
}    // namespace engine
