/*
 * Reads a placement from JSON and asks each of its rules about players with different chips and
 * levels.
 */
#include <gtest/gtest.h>

#include "ads/game/InterstitialPlacement.h"

using namespace Tessaro;

namespace {

TEST(InterstitialPlacementTest, JudgesThePlayerByTheServersRules) {
    const auto placement = engine::ReadJson<InterstitialPlacement>(R"({"type":"interstitial_lobby","rules":[
        {"value":5,"field":"level","relation":">="}, {"value":1000,"field":"chip","relation":"<"}, {"value":3,"field":"level","relation":"="},
        {"value":0,"field":"age","relation":">="}, {"value":0,"field":"level","relation":"~"}, {"value":2000000000,"field":"chip","relation":">"}]})");
    EXPECT_EQ(placement.Type, InterstitialPlacement::PlacementType::Lobby);
    EXPECT_EQ(placement.Config.DisplayLimit, 0);
    const auto passed = [&](std::int64_t chips, std::int64_t level) {
        std::string rules;
        for (const auto& rule : placement.Rules) rules += rule.CanPassRule(chips, level) ? '1' : '0';
        return rules;
    };
    // One digit for each rule, in order: 999 chips are below 1000 and level 5 is at least 5, hence
    // "11". The unknown field "age" and the relation "~" pass nobody, and 5,000,000,000 chips need
    // more than 32 bits.
    EXPECT_EQ(passed(999, 5), "110000");
    EXPECT_EQ(passed(1000, 4), "000000");
    EXPECT_EQ(passed(5'000'000'000, 3), "001001");
}

}    // namespace
