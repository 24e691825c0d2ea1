#include "engine/device/open_address.h"

#include <gtest/gtest.h>

#include <vector>

using namespace engine;

namespace {

TEST(OpenAddress, OpensOnlyTheWebMailAndTheStore) {
    std::vector<std::string> opened;
    const Subscription recording =
        addressOpened.Subscribe([&](const std::string& address) { opened.push_back(address); });
    const std::vector<std::string> good = {"https://example.com/a?b=c#d", "HTTP://example.com", "mailto:a@example.com",
                                           "market://details?id=x"};
    for (const std::string& address : good) EXPECT_TRUE(OpenAddress(address)) << address;
    for (const char* address : {"", "example.com", ":", "file:///etc/passwd", "javascript:alert(1)", "https",
                                " https://example.com", "-https:x"})
        EXPECT_FALSE(OpenAddress(address)) << address;
    EXPECT_EQ(opened, good);
}

}    // namespace
