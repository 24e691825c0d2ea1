#include "dev_scenarios/ScriptedVisitor.h"
#include "tests/support/client/whole_client_fixture.h"

namespace {

using ScriptedVisitorTest = tests::WholeClientTest;

TEST_F(ScriptedVisitorTest, GetsPastPopupsThatItDoesNotKnow) {
    struct Case {
        const char *first, *second, *wayOut;
        std::vector<std::string> tried;
    };
    const Case cases[] = {
        {"Close", "Buy", "Close", {"Close"}},
        {"Later", "Ok", "Later", {"Later"}},
        {"Take", "Watch", "Take", {"Watch", "Take"}},
        {"Close", "Share", "Scrim", {"Close", "Share", "Scrim"}},
    };
    for (const Case& each : cases) {
        const engine::Ref<Node> screen = &Load(std::string(R"(<node name="Screen"><Canvas/>
            <include view="Button" name="PlayNow"/>
            <node name="Popup"><Rectangle fill="Both"/>
                <node name="Scrim"><Rectangle fill="Both"/><Image/></node>
                <include view="Button" name=")") +
                                               each.first + R"("><Rectangle position="-200 0"/></include>
                <include view="Button" name=")" +
                                               each.second + R"("><Rectangle position="200 0"/></include>
            </node></node>)");
        std::vector<std::string> tried;
        const engine::Subscription onPress = engine::input.PressedOn.Subscribe([&](const Node* hit) {
            if (tried.empty() || tried.back() != hit->Name()) tried.push_back(hit->Name());
            if (hit->Name() == each.wayOut) screen->Find("Popup")->SetActive(false);
        });
        dev_scenarios::ScriptedVisitor visitor;
        WaitUntil([&] { return visitor.Step(), visitor.SeesPlayNow(); });
        Wait(0.5);
        EXPECT_EQ(tried, each.tried);
        screen->DestroyNow();
    }
}

}    // namespace
