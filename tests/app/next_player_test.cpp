#include <cmath>
#include <set>
#include <sstream>

#include "dev_scenarios/ScriptedVisitor.h"
#include "engine/base/regex.h"
#include "engine/base/text.h"
#include "engine/device/application.h"
#include "engine/render/draw_list.h"
#include "engine/storage/files.h"
#include "engine/ui/image.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/text.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "shell/ui/ButtonBase.h"
#include "standin/attribution.h"
#include "tests/support/client/whole_client_fixture.h"
#include "web_api/device/IDeviceIdService.h"

namespace tests {
namespace {

using namespace Tessaro;

// What the second player sees at one place, and what the client sends meanwhile.
struct Chapter {
    std::string title;
    std::set<std::string> facts;
};

// An evening of two players who share a device: whenever the first one leaves, the second one signs in.
class Evening : public WholeClientTest {
public:
    std::vector<Chapter> Tell(bool restarts);    // may restart the client before the second one signs in

private:
    static constexpr char PlayNowButton[] = "MainScene/Bottom/MainView/SafeArea/BottomBar/PlayNow";
    using Way = std::vector<std::string>;    // buttons, from the home screen on

    void TestBody() override {}
    void PlayFirst(const std::string& place);
    void PlaySecond(const std::string& place);

    void Step(double seconds) override;
    void Pass(double seconds);
    void GoOn(double seconds);    // closes what pops up, and signs in as a guest
    void LoseLine();

    static std::map<std::string, const Node*> Buttons();
    void LookAround(const Way& way, std::size_t depth);
    void GoTo(const Way& way);
    void ReturnHome();

    void Begin(const std::string& title);
    void End();
    void Look(const Node& node, const std::string& above);

    std::set<std::string> _known;    // names of buttons already found
    std::vector<Chapter> _story;
    std::optional<Chapter> _chapter;
    std::size_t _logBefore = 0;
};

// --- the players

std::vector<Chapter> Evening::Tell(bool restarts) {
    standin::WorldOptions world;
    world.game.isLively = false;
    world.backend.announcesWelcome = world.backend.campaigns.chipOffer = world.backend.campaigns.subPackage = true;
    // The first player is in all experiments, also those that are commented out in the stand-in's file.
    std::string all = engine::files::ReadText(world.experimentsFile);
    all = engine::Replace(engine::Replace(all, "\n    // ", "\n    "), "\"group_id\": 0", "\"group_id\": 7");
    world.experimentsFile = folder / "experiments.json";
    engine::files::WriteText(world.experimentsFile, all);
    StartAtLogin(world);
    WaitFor("LegalView/Terms/Popup/Action");
    Press("LegalView/Terms/Popup/Action");

    auto& attribution = dynamic_cast<standin::Attribution&>(*engine::attribution);
    for (const char* place : {"home", "a tournament", "a table"}) {
        engine::files::WriteText(world.experimentsFile, all);
        attribution.inviteLink = "https://invite.example/first";
        PlayFirst(place);

        engine::files::WriteText(world.experimentsFile, "{}");
        attribution.inviteLink = "https://invite.example/second";
        constexpr double nextVisit = 200;    // so that countdowns show the same with and without a restart
        Pass(nextVisit - std::fmod(engine::clock.RealTime(), nextVisit));
        if (restarts) Restart();
        Pass(5);
        PlaySecond(place);
    }
    return std::move(_story);
}

void Evening::PlayFirst(const std::string& place) {
    Press("Ways/Facebook");
    GoOn(20);
    LoseLine();
    if (place == "home") LookAround({}, 1);
    if (place == "a table") Press(PlayNowButton);
    if (place == "a tournament") {
        Press("TournamentCard/Join");
        Pass(4);
        Press("Silver/Join");
        Press("Stage/Play");
    }
    Pass(20);
    engine::application.OpenDeepLink("orlith-tessaro://gift_by_link?eventId=practice&token=practice-token");
    Pass(1);
    EXPECT_TRUE(Find("BasicPopupView")) << "he was to leave a message unread";
    SignOut();
}

void Evening::PlaySecond(const std::string& place) {
    Begin("the login after " + place);
    GoOn(20);
    Begin("the lost line after " + place);
    LoseLine();
    if (place == "a table") {
        _known.clear();
        LookAround({}, 3);
        Begin("a table");
        Press(PlayNowButton);
        Pass(20);
    }
    End();
    SignOut();
    WaitFor("Ways/Facebook");
}

// --- time

void Evening::Step(double seconds) {
    WholeClientTest::Step(seconds);
    if (_chapter)
        for (const auto& top : engine::scenes.TopNodes()) Look(*top, "");
}

void Evening::Pass(double seconds) {
    for (constexpr double frame = 0.5; seconds > 0; seconds -= frame) Step(std::min(seconds, frame));
}

void Evening::GoOn(double seconds) {
    dev_scenarios::ScriptedVisitor visitor;
    for (constexpr double frame = 0.5; seconds > 0; seconds -= frame) visitor.Step(), Step(frame);
}

void Evening::LoseLine() {
    Get<IRemoteLayer>()->Disconnect(false);
    GoOn(10);
}

// --- the screens

// The buttons that nothing covers, by their paths: of a list's rows one is enough.
std::map<std::string, const engine::Node*> Evening::Buttons() {
    std::map<std::string, const Node*> buttons;
    const std::function<std::string(const Node&)> pathOf = [&](const Node& node) {
        return (node.Parent() ? pathOf(*node.Parent()) + "/" : "") + node.Name();
    };
    for (const auto& top : engine::scenes.TopNodes())
        for (const auto* button : top->GetAllInChildren<ButtonBase>()) {
            const Node& node = button->GetNode();
            const auto* area = node.Get<engine::Rectangle>();
            if (!button->IsActive() || !button->IsInteractable() || !area) continue;
            const engine::Component* hit = engine::drawList.HitAt(area->WorldArea().Center());
            if (hit && hit->GetNode().IsInside(node)) buttons.emplace(pathOf(node), &node);
        }
    return buttons;
}

// Opens whatever the buttons of this screen lead to, and so on from there. Buttons of the same name on several screens
// do the same.
void Evening::LookAround(const Way& way, std::size_t depth) {
    static const engine::Regex name("[^/]*/[^/0-9]*(?=[0-9]*$)"),
        leadsAway("/(PlayNow|Play|Create|Sit|Video|Facebook|Words/Action)$");
    Way found;
    for (const auto& [path, button] : Buttons()) {
        const bool isNew = _known.insert(name.Find(path).value()[0].value()).second;
        if (isNew && !leadsAway.Matches(path)) found.push_back(path);
    }
    for (const std::string& button : found) {
        Way further = way;
        further.push_back(button);
        GoTo(further);
        if (further.size() < depth) LookAround(further, depth);
    }
    if (way.empty()) ReturnHome();
}

void Evening::GoTo(const Way& way) {
    ReturnHome();
    if (_chapter) Begin(engine::Join(way, ", "));
    for (const std::string& path : way) {
        const auto buttons = Buttons();
        if (const auto button = buttons.find(path); button != buttons.end()) engine::input.Click(*button->second);
        Pass(4);
    }
}

void Evening::ReturnHome() {
    for (int tries = 0; !Buttons().contains(PlayNowButton); ++tries) {
        if (tries == 10) return GoOn(10);
        engine::input.PressKey(engine::Key::Escape);
        Pass(1);
    }
}

// --- what is written down

void Evening::Begin(const std::string& title) {
    End();
    _chapter = {title, {}};
    _logBefore = Log().size();
}

void Evening::End() {
    if (!_chapter) return;
    std::istringstream log(Log().substr(_logBefore));
    for (std::string line; std::getline(log, line);)
        for (const char* mark : {">>> ", "Body: ", "Headers: ", "EVENT: "})
            if (const auto at = line.find(mark); at != line.npos)
                _chapter->facts.insert(line.substr(at, line.find(", A:") - at));

    // These differ between two evenings.
    const std::string drawn[] = {World().Backend().Address(), Get<IDeviceIdProviderService>()->DeviceId(),
                                 World().Kit().PinOf(World().AccountOf(Guest).kesh)};
    static const engine::Regex orderId("order\\.[0-9a-f-]+");
    Chapter& chapter = _story.emplace_back(Chapter{_chapter->title, {}});
    for (std::string fact : _chapter->facts) {
        // An ad that was loaded for the last player is still ready, last week's boards (1060) are known, and the change
        // of account is counted.
        if (fact.starts_with("EVENT: Counter:ad_mon") || fact.starts_with("EVENT: Counter:account_change") ||
            fact.starts_with(">>> {\"command\":1060,"))
            continue;
        for (const std::string& text : drawn) fact = engine::Replace(fact, text, "~");
        if (const auto id = orderId.Find(fact)) fact = engine::Replace(fact, *id->front(), "~");
        chapter.facts.insert(fact);
    }
    _chapter.reset();
}

void Evening::Look(const Node& node, const std::string& above) {
    if (!node.IsActiveInScene() || node.IsDestroyed()) return;
    const std::string path = above + "/" + node.Name();
    const auto* image = node.Get<engine::Image>();
    if (const auto* text = node.Get<engine::Text>()) _chapter->facts.insert(path + " " + text->GetText());
    else if (image && image->GetSprite()) _chapter->facts.insert(path + " " + image->GetSprite()->Name());
    for (const auto& child : node.Children()) Look(*child, path);
}

std::string OnlyIn(const Chapter& chapter, const Chapter& other) {
    std::string only;
    for (const std::string& fact : chapter.facts)
        if (!other.facts.contains(fact)) only += fact + "\n";
    return only;
}

// The first chapter that differs is enough: others may follow from it.
TEST(NextPlayer, FindsWhatHeFindsInAFreshRun) {
    const std::vector<Chapter> next = Evening().Tell(false), fresh = Evening().Tell(true);
    for (std::size_t i = 0; i < std::min(next.size(), fresh.size()) && !testing::Test::HasFailure(); ++i) {
        EXPECT_EQ(next[i].title, fresh[i].title);
        EXPECT_EQ(OnlyIn(next[i], fresh[i]), "") << "only after another player, at " << next[i].title;
        EXPECT_EQ(OnlyIn(fresh[i], next[i]), "") << "only in a fresh run, at " << fresh[i].title;
    }
    EXPECT_EQ(next.size(), fresh.size());
}

}    // namespace
}    // namespace tests
