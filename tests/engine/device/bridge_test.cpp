#include "engine/device/bridge.h"

#include <gmock/gmock.h>

#include <set>

#include "engine/async/main_thread.h"

using namespace engine;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

// What a plug-in looks like from its own side.
class Counter : public NativeObject {
public:
    explicit Counter(std::int32_t start) : _count(start) {
        methods = {{"add",
                    [this](std::int32_t by, std::optional<std::string> note) {
                        return std::to_string(_count += by) + note.value_or("");
                    }},
                   {"tell", [this](NativeLink listener) { CallLater(listener, "onCount", _count); }}};
    }

private:
    std::int32_t _count;
};

class Bridge : public testing::Test {
protected:
    Bridge() {
        const auto type = NativeProxy({
            {NativeConstructor, [](std::int32_t start) { return std::make_shared<Counter>(start); }},
            {"limit", [] { return std::int64_t{5'000'000'000}; }},
            {"none", [] { return NativeLink(); }},
            {"model", [] { return NativeProxy({{"toString", [] { return "X1"; }}}); }},
        });
        type->fields["names"] = std::vector<std::string>{"a", "b"};
        RegisterNative("Counter", type);
    }
    ~Bridge() override { RegisterNative("Counter", nullptr); }
};

TEST_F(Bridge, ObjectsKeepTheirStateAndAnswerForTheirClass) {
    const NativeLink counter = NewNative("com.example.Counter", 3);
    EXPECT_EQ(counter->Call<std::string>("add", 4, "!"), "7!");
    EXPECT_EQ(counter->Call<std::string>("add", 1, std::optional<std::string>()), "8");
    EXPECT_EQ(counter->Call<std::int64_t>("limit"), 5'000'000'000);
    EXPECT_EQ(counter->Get<std::vector<std::string>>("names"), (std::vector<std::string>{"a", "b"}));
    EXPECT_EQ(NativeClass("Counter")->Call<std::string>("model"), "X1");
    EXPECT_EQ(NativeClass("Counter")->Call<std::optional<NativeLink>>("none"), std::nullopt);
}

TEST_F(Bridge, MistakesReachTheCaller) {
    const NativeLink counter = NewNative("Counter", 0);
    const struct {
        std::function<void()> action;
        const char* message;
    } cases[] = {{[] { NewNative("com.example.Missing"); }, "no native class com.example.Missing"},
                 {[&] { counter->Call("missing"); }, "no native method missing"},
                 {[&] { counter->Get<bool>("missing"); }, "no native field missing"},
                 {[&] { counter->Call("add", 1); }, "add: takes 2 arguments"},
                 {[&] { counter->Call("add", "1", ""); }, "add: of another kind: a text"},
                 {[&] { counter->Call<bool>("limit"); }, "of another kind: a long whole number"},
                 {[&] { counter->Call<NativeLink>("none"); }, "of another kind: nothing"}};
    for (const auto& [action, message] : cases) EXPECT_THAT(action, ThrowsMessage<BridgeError>(HasSubstr(message)));
}

TEST_F(Bridge, ProxiesAreCalledInALaterFrameInOrder) {
    std::vector<std::int32_t> counts;
    const NativeLink counter = NewNative("Counter", 1);
    const NativeLink proxy = NativeProxy({{"onCount", [&](std::int32_t count) { counts.push_back(count); }}});
    counter->Call("tell", proxy);
    counter->Call("add", 1, std::optional<std::string>());
    counter->Call("tell", proxy);
    EXPECT_TRUE(counts.empty());
    mainThread.RunPosted();
    EXPECT_EQ(counts, (std::vector<std::int32_t>{1, 2}));
}

TEST_F(Bridge, HashCodesTellObjectsApart) {
    std::vector<NativeLink> objects;
    std::set<std::int32_t> codes;
    for (int i = 0; i < 1000; ++i) codes.insert(objects.emplace_back(NativeProxy({}))->Call<std::int32_t>("hashCode"));
    EXPECT_EQ(codes.size(), objects.size());
    EXPECT_TRUE(codes.contains(objects.front()->Call<std::int32_t>("hashCode")));
}

}    // namespace
