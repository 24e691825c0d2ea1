#include "core_runtime/container/Orvik.h"

#include <gmock/gmock.h>

namespace Vantor::Core {

using testing::ElementsAre;

namespace {

std::vector<std::string> log;

template <char Name> struct Service {
    ~Service() { log.push_back(std::string("~") + Name); }
    void Dispose() { log.push_back(std::string("dispose ") + Name); }
};
using A = Service<'A'>;
using B = Service<'B'>;

// A ring: First requires Second, which requires First.
struct Second;
struct First : Orvik::Dependency<Second> {
    void Init(Orvik::Builder& builder) override {
        log.push_back("first");
        builder.Set(std::string("from the first"));
    }
};
struct Second : Orvik::Dependency<First> {
    void Init(Orvik::Builder& builder) override {
        log.push_back("second");
        builder.Set(std::string("from the second"));
    }
};

struct Demanding : Orvik::Dependency<> {
    void Init(Orvik::Builder&) override {}
    std::vector<Orvik::DependencyUnionExpected> Unions() const override {
        return {{"Kit.Core.FIRST", "Kit.More.Missing", true}, {"Kit.Core.Absent", "Kit.More.Missing", true}};
    }
};

std::string MessageOf(const std::function<void()>& action) {
    try {
        action();
        return "";
    } catch (const std::exception& exception) { return exception.what(); }
}

class OrvikTest : public testing::Test {
protected:
    OrvikTest() { log.clear(); }
    Orvik::Builder builder{{"okey", "1.2"}};
};

}    // namespace

TEST_F(OrvikTest, BuildsEveryServiceOnceAndDisposesTheNewestFirst) {
    builder.SetFactory<A>([](Orvik::Initializer& kit) {
        log.push_back("needs B, for " + kit.Get<OrvikSettings>()->AppId);
        kit.OnDispose<A>([] { log.push_back("last of A"); });
        return kit.Get<B>() ? std::make_shared<A>() : nullptr;
    });
    builder.SetFactory<B>([](Orvik::Initializer&) { return std::make_shared<B>(); });
    builder.OnDispose<A>([] { log.push_back("first of A"); });
    builder.OnDispose<A>([] { throw std::runtime_error("expected by the test"); });
    const auto orvik = builder.Build(true);
    EXPECT_EQ(orvik->Get<A>(), orvik->Get<A>());
    orvik->OnDispose<B>([&] { log.push_back(orvik->Get<A>() ? "A is still there" : "no A"); });
    orvik->Dispose();
    EXPECT_THAT(log, ElementsAre("needs B, for okey", "last of A", "first of A", "dispose A", "A is still there",
                                 "dispose B", "~A", "~B"));
    EXPECT_EQ(MessageOf([&] { orvik->Get<std::string>(); }),
              "Attempting to get basic_string<char, std.char_traits<char>, std.allocator<char> > which has not been "
              "registered with set or set factory");
    orvik->Dispose();
    EXPECT_EQ(log.size(), 8u);
}

TEST_F(OrvikTest, AFailedBuildDisposesNothing) {
    builder.Set(std::make_shared<A>());
    bool fails = true;
    builder.SetFactory<B>([&](Orvik::Initializer&) {
        return fails ? throw std::runtime_error("expected by the test") : std::make_shared<B>();
    });
    EXPECT_EQ(MessageOf([&] { builder.Build(true); }), "expected by the test");
    EXPECT_THAT(log, ElementsAre());
    fails = false;
    EXPECT_TRUE(builder.Build(true)->Get<B>());
}

TEST_F(OrvikTest, TheLastFactoryCountsAndDecoratorsWrapInOrder) {
    builder.Set(std::string("old"));
    builder.AddDecorator<std::string>(
        [](auto&, auto inner) { return std::make_shared<std::string>("(" + *inner + ")"); });
    builder.AddDecorator<std::string>(
        [](auto&, auto inner) { return std::make_shared<std::string>("[" + *inner + "]"); });
    builder.Set(std::string("new"));
    const auto decorated = builder.Build(true);
    EXPECT_TRUE(builder.RemoveDecorators<std::string>());
    EXPECT_FALSE(builder.RemoveDecorators<std::string>());
    EXPECT_EQ(*decorated->Get<std::string>(), "[(new)]");
    EXPECT_EQ(*builder.Build(true)->Get<std::string>(), "new");
}

TEST_F(OrvikTest, RegistersAPackageOnceAfterThoseItRequires) {
    builder.Register<First>();
    builder.Register<Second>();
    EXPECT_THAT(log, ElementsAre("second", "first"));
    EXPECT_EQ(builder.StateDependencies(), 2u);
    EXPECT_EQ(*builder.Build(true)->Get<std::string>(), "from the first");
}

TEST_F(OrvikTest, RefusesPackagesThatLackTheirCompanion) {
    builder.Register<Demanding>();
    EXPECT_TRUE(builder.Build(true));
    builder.Register<First>();
    EXPECT_TRUE(builder.Build(false));
    EXPECT_EQ(MessageOf([&] { builder.Build(true); }),
              "The class Demanding requires Missing if FIRST is registered. Please either register the package "
              "Kit.More containing Missing or remove the package Kit.Core containing FIRST");
}

TEST_F(OrvikTest, NamesTheWayRoundACycle) {
    builder.SetFactory<int>(
        [](Orvik::Initializer& kit) { return kit.Get<char>() ? nullptr : std::make_shared<int>(); });
    builder.SetFactory<char>(
        [](Orvik::Initializer& kit) { return kit.Get<int>() ? nullptr : std::make_shared<char>(); });
    EXPECT_EQ(MessageOf([&] { builder.Build(true); }),
              "Cycle detected when executing factory for int\nchar -> int -> int");
    EXPECT_EQ(MessageOf([&] { builder.SetFactory<int>(nullptr); }), "factory");
    EXPECT_EQ(MessageOf([&] { builder.AddDecorator<int>(nullptr); }), "decorator");
    EXPECT_EQ(MessageOf([&] { builder.OnDispose<int>(nullptr); }), "action");
}

}    // namespace Vantor::Core
