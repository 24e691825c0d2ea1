#include <gtest/gtest.h>

#include "analytics/game/LocalTrackingService.h"

using namespace Tessaro;

namespace {

struct Page : ITrackable {
    explicit Page(std::string name) : name(std::move(name)) {}
    std::string TrackingName() const override { return name; }
    std::string name;
};

TEST(LocalTrackingTest, KnowsThePagesThatAreOpen) {
    LocalTrackingService tracking;
    EXPECT_EQ(tracking.GetActivePath(1), "");
    const auto lobby = std::make_shared<Page>("lobby"), room = std::make_shared<Page>("room");
    tracking.PageOpened(lobby);
    EXPECT_EQ(tracking.GetParentPath(), std::nullopt);
    tracking.PageOpened(room);
    EXPECT_EQ(tracking.GetActivePath(0), "");
    EXPECT_EQ(tracking.GetActivePath(1), "room");
    EXPECT_EQ(tracking.GetActivePath(5), "lobby/room");
    EXPECT_EQ(tracking.GetParentPath(), "lobby");

    tracking.PageClosed(*lobby);
    EXPECT_EQ(tracking.GetActivePath(2), "lobby/room") << "only the top one can close";
    tracking.PageOpened(lobby);
    tracking.PageClosed(*lobby);
    EXPECT_EQ(tracking.GetActivePath(5), "room/lobby") << "the lower one went";
}

TEST(LocalTrackingTest, ForgetsPagesThatAreGone) {
    LocalTrackingService tracking;
    const auto table = std::make_shared<Page>("table");
    tracking.PageOpened(table);
    tracking.PageOpened(std::make_shared<Page>("settings"));
    EXPECT_EQ(tracking.GetActivePath(1), "table");
    tracking.PageClosed(*table);
    EXPECT_EQ(tracking.GetActivePath(1), "");
}

}    // namespace
