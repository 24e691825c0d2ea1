/*
 * Sends messages to nodes by name, from another thread and from inside a receiver, and checks that
 * they are handed over in the next StepFrame, in the order of sending. A message that finds no
 * node or no operation becomes a console warning instead, which the test gathers through a
 * subscription.
 */
#include "engine/scene/messages.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/console.h"
#include "engine/frame.h"
#include "engine/scene/fields.h"
#include "engine/scene/scenes.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class Mailbox : public Component {
public:
    void Receive(const std::string& text) {
        texts.push_back(text);
        // Sent while messages are being handed out, so it arrives a frame later than its question.
        if (text == "answer") SendNodeMessage("Plugin", "Receive", "later");
        if (text == "end") GetNode().DestroyNow();
    }
    void Describe(Fields& fields) override { fields.Operation("Receive", this, &Mailbox::Receive); }
    std::vector<std::string> texts;
};

TEST(NodeMessages, ComeInOrderInTheNextFrame) {
    std::vector<std::string> warnings;
    const auto listening = console.Written.Subscribe([&](const ConsoleLine& line) { warnings.push_back(line.text); });
    Node* node = Node::Make("Plugin", Node::Make("Parent").Get()).Get();
    node->Add<Component>();
    const Mailbox* mailbox = node->Add<Mailbox>();
    node->SetActive(false);    // hidden ones hear too
    std::thread([] {
        for (const char* text : {"first", "answer"}) SendNodeMessage("Plugin", "Receive", text);
        SendNodeMessage("Plugin", "Unknown", "secret");
        SendNodeMessage("Nobody", "Receive", "secret");
    }).join();
    EXPECT_TRUE(mailbox->texts.empty());
    StepFrame(0);
    EXPECT_THAT(mailbox->texts, ElementsAre("first", "answer"));
    EXPECT_THAT(warnings, ElementsAre(HasSubstr("Unknown"), HasSubstr("Nobody")));
    StepFrame(0);
    EXPECT_THAT(mailbox->texts, ElementsAre("first", "answer", "later"));

    // The first message destroys the node, so the second finds no receiver and adds a third
    // warning to the two above.
    for (const char* text : {"end", "too late"}) SendNodeMessage("Plugin", "Receive", text);
    StepFrame(0);
    EXPECT_EQ(warnings.size(), 3u);
    scenes.Clear();
}

}    // namespace
