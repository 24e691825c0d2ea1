#include "engine/base/value.h"

#include <gtest/gtest.h>

namespace engine {

TEST(Value, EqualsByKindAndContents) {
    EXPECT_EQ(Value("a"), Value(std::string("a")));
    EXPECT_NE(Value(1), Value(std::int64_t{1}));
    EXPECT_NE(Value(""), Value());
    EXPECT_EQ(Value(Decimal::Parse("1.50")), Value(Decimal::Parse("1.5")));
    EXPECT_EQ(Value(std::size_t{7}), Value(std::int64_t{7}));
    EXPECT_EQ(Value(UINT64_MAX), Value(Decimal(UINT64_MAX)));

    const Value list = ValueList{1, 2};
    const Value same = list;
    same.List()->push_back(3);
    EXPECT_EQ(list.List()->size(), 3u);
    EXPECT_EQ(list, same);
    EXPECT_NE(list, Value(*list.List()));
}

TEST(Value, AbsentThingsAreNone) {
    EXPECT_TRUE(Value(std::optional<std::string>()).IsNone());
    EXPECT_TRUE(Value(static_cast<const char*>(nullptr)).IsNone());
    EXPECT_TRUE(Value(std::shared_ptr<ValueMap>()).IsNone());
    EXPECT_FALSE(Value(std::optional<std::string>("")).IsNone());
}

// The same steps for a small map and for one large enough to have an index.
TEST(ValueMap, KeepsTheOrderOfInsertion) {
    for (const int count : {5, 500}) {
        ValueMap map;
        for (int i = 0; i < count; ++i) map.Set("k" + std::to_string(i), i);
        map.Set("k1", "new");
        EXPECT_TRUE(map.Remove("k3"));
        EXPECT_FALSE(map.Remove("k3"));
        map["k3"] = "again";

        std::vector<std::string> keys;
        for (const auto& [key, value] : map) {
            keys.push_back(key);
            EXPECT_EQ(map.Find(key), &value);
        }
        ASSERT_EQ(keys.size(), static_cast<std::size_t>(count));
        EXPECT_EQ(keys[1], "k1");
        EXPECT_EQ(keys[3], "k4");
        EXPECT_EQ(keys.back(), "k3");
        EXPECT_EQ(*map.Find("k1")->Text(), "new");
        EXPECT_EQ(map.Find("k"), nullptr);
    }
}

}    // namespace engine
