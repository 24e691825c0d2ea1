#include "engine/ui/list_view.h"
#include "engine/ui/raw_image.h"
#include "shell/ui/DefaultFace.h"
#include "table/chat/ChatController.h"
#include "table/chat/SpectatorBubbleController.h"
#include "tests/table/chat/people_fixture.h"

namespace Tessaro {
namespace {

TEST(ChatBubbleText, IsBrokenAndCut) {
    const struct {
        const char *said, *shown;
    } cases[]{
        {"good game to everyone", "good game to\neveryone"},
        {"hello everybody, how are you today", "hello\neverybody, how are you\ntoday"},
        {"congratulations everybody", "congratulations everybody"},
        {"one two three four five six seven eight nine ten eleven twelve",
         "one two three\nfour five six\nseven eight\nnine ten e..."},
        {"şişko çocuk", "şişko çocuk"},    // letters count, not bytes
        {"  ", ""},
        {"good\n\ngame\u2028", "good  game"},
    };
    for (const auto& each : cases) EXPECT_EQ(ChatBubble::FormatMessageForBubble(each.said), each.shown);
}

class BubbleTest : public tests::PeopleTest {
protected:
    ChatBubble& Open(const char* view) {
        engine::Node& node = *engine::LoadView(view);
        node.SetActive(true);
        return *node.GetInChildren<ChatBubble>();
    }
    // Its lines as they stand there, from left to right.
    static std::string LinesOf(const ChatBubble& bubble) {
        const engine::Text& text = *bubble.GetNode().GetInChildren<engine::Text>();
        std::map<float, std::map<float, char32_t>, std::greater<>> lines;
        for (const auto& letter : text.Letters())
            if (letter.visible) lines[letter.baseline][letter.corners[0].x] = letter.character;
        std::string shown;
        for (const auto& [baseline, letters] : lines) {
            if (!shown.empty()) shown += "|";
            for (const auto& [x, letter] : letters) engine::AppendUtf8(shown, letter);
        }
        return shown;
    }
};

TEST_F(BubbleTest, EachLineRunsAsTheWholeMessageDoes) {
    ChatBubble& bubble = Open("SpeechBubble");
    const struct {
        const char *said, *shown;
    } cases[]{
        {"אבגד ok everybody", "דגבאok|everybody"},
        {"אבגדהוזחטיכלמנ ok! אבגדהוזחטיכלמנ", "נמלכיטחזוהדגבא|!ok|נמלכיטחזוהדגבא"},
        {"אבגדהוזחטיכ one two אבגדהוזחטיכ three four five six seven", "כיטחזוהדגבא|onetwo|כיטחזוהדגבאth..."},
    };
    for (const auto& each : cases) {
        bubble.SetMessage(each.said);
        EXPECT_EQ(LinesOf(bubble), each.shown) << each.said;
    }
}

TEST_F(BubbleTest, NeverReachesTheRack) {
    const auto repeat = [](const std::string& text, int count) {
        std::string result;
        for (int i = 0; i < count; ++i) result += text;
        return result;
    };
    const std::string messages[]{
        repeat("ᙱ", 50),       repeat("‱", 50),  repeat("‱ ", 30), repeat("\u2028a", 50), repeat("\n", 9) + "a",
        repeat("g\u0323", 30), repeat("🙂", 50), repeat("W", 50),  repeat("אב ‱‱‱", 20),
    };
    const engine::Node& rack = *engine::LoadView("Rack");
    std::map<std::string, ChatBubble*> bubbles;
    for (const char* view : {"BasicGameProfileViewBottom", "BasicGameProfileViewRight", "BasicGameProfileViewTop",
                             "BasicGameProfileViewLeft", "SpectatorBubble"})
        bubbles[view] = &Open(view);
    for (const int width : {1440, 1920, 2160, 2600}) {
        Resize(width, 1080);
        const float top = rack.Child("Frame")->Get<engine::SpriteRenderer>()->Bounds().Top();
        for (const std::string& message : messages) {
            for (const auto& [view, bubble] : bubbles) bubble->ShowBubble(message, /*onBubbleRemoved=*/nullptr);
            Wait(0.3);    // until they are open
            for (const auto& [view, bubble] : bubbles) {
                const auto& shape = *bubble->GetNode().Find("Pop/Bubble")->Get<engine::SpriteRenderer>();
                EXPECT_GT(shape.Bounds().y, top) << view << " at " << width << ": " << message;
            }
        }
    }
}

class ChatTest : public tests::PeopleTest {
protected:
    ChatTest() {
        table.closes = [this] { chat->Hide(); };
        engine::ReportIfFails(chat->Show(nullptr));
        Wait(1);    // it loads, slides in, and takes no press at once
        view = On("Middle", "ChatView");
    }
    std::vector<std::string> Lines() const {
        const auto& list = *view->Find("Messages")->Get<engine::ListView>();
        std::vector<std::string> lines;
        for (int i = 0; i < list.Count(); ++i) lines.push_back(Shown(*list.Row(i)->Find("Text")));
        return lines;
    }
    std::size_t Sent() const { return line->texts.size(); }

    const std::shared_ptr<ChatController> chat = std::make_shared<ChatController>(*locator, &table);
    engine::Node* view;
};

TEST_F(ChatTest, WaitsThreeSecondsBetweenTwoMessages) {
    const auto send = [&] { Click("Phrases/Quick/Luck"); };
    send();
    EXPECT_EQ(line->texts, std::vector<std::string>{R"({"command":1011,"message":"Bol şans!"})"});
    Wait(1), send();
    engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromHours(2));    // only real time counts
    Wait(0.9), send();
    EXPECT_EQ(Sent(), 1);
    Wait(1.1), send();
    EXPECT_EQ(Sent(), 2);

    Wait(3);
    Click("Input/Send");    // with nothing written; that counts as well
    send();
    EXPECT_EQ(Sent(), 2);
    Wait(3);
    Click("Input/Field");
    engine::input.Type("Selam <3");
    engine::input.PressKey(engine::Key::Enter);
    Wait(0.1);
    EXPECT_EQ(line->texts.back(), R"({"command":1011,"message":"Selam <3"})");
    EXPECT_EQ(Shown(*view->Find("Lower/Input/Field/Window/Words")), "");
    engine::input.Type("Nasılsınız?");    // without another press on the field
    Wait(0.1);
    EXPECT_EQ(Shown(*view->Find("Lower/Input/Field/Window/Words")), "Nasılsınız?");
}

TEST_F(ChatTest, SendsNothingWhileItsFieldSaysThatItIsOff) {
    for (const bool isActive : {false, true}) {
        settings->IsChatActive = isActive;    // by the settings, which open over it
        Wait(3);
        EXPECT_EQ(Shown(*view->Find("Lower/Input/Field/Window/Hint")),
                  Util::Localized(isActive ? "chat_hint" : "chat_off"));
        Click("Phrases/Quick/Luck");
        EXPECT_EQ(Sent(), isActive ? 1u : 0u);
    }
}

TEST_F(ChatTest, ShowsWhatPeopleWroteAsTheyWroteIt) {
    Hear(2, "<size=90>Can", "<color=#FF0000>dikkat</color> {0}");
    game->OnPlayerJoinToGame(Player(-1, "<br>Ece" + std::string(43, 'e')));
    Hear(-1, "Ece Su", "selam");
    const std::string system = Util::Localized("chat_system_message");
    EXPECT_EQ(Lines(), (std::vector<std::string>{"<size=90>Can: <color=#FF0000>dikkat</color> {0}",
                                                 system + ": <br>Ece" + std::string(33, 'e') + "… izlemeye geldi.",
                                                 "Ece S. " + Util::Localized("spectator") + ": selam"}));

    // The log has what was said, and so has the panel when it opens again.
    EXPECT_EQ(game->Chat(), "<size=90>Can: <color=#FF0000>dikkat</color> {0}\nEce Su: selam\n");
    Click("ChatView/Close");
    Wait(0.3);
    EXPECT_FALSE(view->IsActive());
    engine::ReportIfFails(chat->Show(nullptr));
    Wait(0.5);
    EXPECT_EQ(Lines().size(), 2);

    Click("SpectatorsTab");
    Click("Rows/Spectator");
    EXPECT_EQ(profiles->asked, std::vector<std::int64_t>{9});

    const auto join = [&](std::int64_t id) {
        const auto spectator = Player(-1, "Ali");
        spectator->UserId = id;
        spectator->PpImageUrl = "http://localhost/slow.jpg";
        game->OnPlayerJoinToGame(spectator);
        Step(0);
    };
    join(8);
    Wait(0.5);
    engine::input.Press(engine::camera.ToScreen(FindAll("Rows/Spectator").at(0)->World().Point({}).XY()));
    Step(0);
    join(7);
    engine::input.Release();
    Wait(0.1);
    EXPECT_EQ(profiles->asked, (std::vector<std::int64_t>{9, 9})) << "the list changed under the finger";
    const auto& rows = *Find("Spectators")->GetInChildren<engine::ListView>();
    EXPECT_EQ(rows.Count(), 3);
    for (int i = 0; i < rows.Count(); ++i)
        EXPECT_EQ(rows.Row(i)->GetInChildren<engine::RawImage>()->GetTexture(),
                  DefaultFace(game->GetSpectators().at(i)->UserId)->GetTexture())
            << "until the photo comes";
}

TEST_F(ChatTest, StandsInTheSafeAreaWhenTheWindowChangesItsSize) {
    const auto areaAt = [this](int width, int height) {
        Resize(width, height);
        Wait(0.5);
        return engine::Rectangle::Of(*view).WorldArea();
    };
    for (const int width : {1440, 2880, 1920, 2400})
        EXPECT_NEAR(areaAt(width, 1080).Right(), engine::Camera::WorldWidth / 2, 0.01) << width;
    EXPECT_NEAR(areaAt(800, 1280).y, areaAt(1440, 1080).y, 0.05) << "upright it would cover the rack";
}

TEST_F(ChatTest, KeepsTheNewestLineInSightWhenTheWindowChangesItsSize) {
    Node& list = *view->Find("Messages");
    const auto bottomOf = [](Node& node) { return engine::Rectangle::Of(node).WorldArea().y; };
    int heard = 0;
    for (const int count : {12, 100}) {    // the first ones just fit into the high window
        Resize(1440, 1080);
        for (; heard < count; ++heard) Hear(heard % 4, "Can", heard % 3 ? "selam" : "Herkese iyi oyunlar, bol şans!");
        Wait(0.5);
        for (const int width : {2160, 1920, 1440, 1920}) {
            Resize(width, 1080);
            Node* newest = list.Get<engine::ListView>()->Row(heard - 1);
            EXPECT_TRUE(newest && bottomOf(*newest) >= bottomOf(list)) << heard << " at " << width;
        }
    }
}

TEST_F(ChatTest, KeepsTheNewestMessagesWhoeverWritesWithoutEnd) {
    const int most = 500;
    for (int i = 0; i <= most; ++i) Hear(2, "Can", std::to_string(i));
    Wait(0.5);
    const auto& list = *view->Find("Messages")->Get<engine::ListView>();
    ASSERT_EQ(list.Count(), most);
    EXPECT_EQ(Shown(*list.Row(most - 1)->Find("Text")), "Can: 500");
    EXPECT_EQ(messages->GetMessages().front()->Content, "1");
}

TEST_F(ChatTest, GivesThoseWhoWatchOneBubble) {
    const auto spectators = std::make_shared<SpectatorBubbleController>(*locator, &table);
    engine::ReportIfFails(spectators->Show(nullptr));
    Wait(0.5);
    const engine::Node& bubble = *stage->Child("Table")->Children().back();
    EXPECT_FALSE(bubble.IsActive());
    Hear(2, "Can", "selam");
    EXPECT_FALSE(bubble.IsActive());
    Hear(-1, "Ece", "merhaba");
    Wait(3);
    Hear(-1, "Ali", "kolay gelsin");    // the newer line stays its full time
    Wait(3.3);
    EXPECT_EQ(Shown(*bubble.Find("Pop/Words")), "kolay gelsin");
    EXPECT_TRUE(bubble.IsActive());
    Wait(0.3);
    EXPECT_FALSE(bubble.IsActive());
}

}    // namespace
}    // namespace Tessaro
