#include "tests/app/restless_fixture.h"

#include <algorithm>
#include <iostream>

#include "dev_scenarios/ScriptedVisitor.h"
#include "engine/base/console.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/device/application.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/ui/input_field.h"
#include "engine/ui/rectangle.h"
#include "shell/utils/Util.h"
#include "standin/switches.h"

namespace tests {

using namespace Tessaro;
using engine::Vec2;

namespace {

// What goes wrong around the client, or comes unasked; as `standin --help` has it.
constexpr const char* Mischief[] = {
    "fail * slow", "fail * hanging", "fail * empty", "fail * broken-json", "fail * wrong-types", "fail * closed-line",
    "fail * lost-answer", "fail * 503", "fail * 401",
    // the game server, until it is well again
    "byte-by-byte", "joined-frames", "silence", "late-pings", "refuse-lines",
    // the game server, once
    "broken-frame", "close", "close", "close", "second-client", "drop-sign-in", "refuse-sign-in", "refuse-join",
    "not-eligible", "table-gone", "refuse-gift", "no-opponents", "refuse-draw", "refuse-discard", "refuse-finish",
    // what the backend offers
    "forced-update", "welcome-gift", "republic-day", "chip-offer", "sub-package", "double-wheels", "no-super-wheels",
    "interstitials", "fraud-warning", "purchase-limit",
    // the player
    "suspended", "deleted", "banned", "new-terms", "seventh-day", "offer-wall-reward", "invitee", "almost-elite",
    "end-of-month", "invitation", "invitation", "friend-request", "friend-request", "win", "lose", "draw", "level-up",
    "chat-ban", "permanent-ban",
    // the world
    "full-pot", "end-tournament", "start-tournament", "expire-sessions"};

constexpr const char* EndPoints[] = {"*",           "*",          "forcedupdate", "mobile_login.php",
                                     "dailybonus",  "wheel/*",    "npe/*",        "fraud_check.php",
                                     "loyalty/*",   "invitation", "session",      "admob_ads.php",
                                     "track/*",     "uploads/*",  "feedback",     "optimize/v3/*",
                                     "gift/chip/*", "tapjoy/*"};
constexpr const char* WebFaults[] = {"slow",        "hanging",     "empty", "broken-json", "wrong-types",
                                     "closed-line", "lost-answer", "503",   "401",         "404"};

std::string PathOf(const engine::Node& node) {
    return (node.Parent() ? PathOf(*node.Parent()) + "/" : "") + node.Name();
}
Vec2 MiddleOf(const engine::Node& node) {
    const auto* area = node.Get<engine::Rectangle>();
    return area ? area->WorldArea().Center() : node.Position().XY();
}

// By a notice without a way out, as the player has to do something elsewhere first.
bool IsShutOut() {
    const auto isUpdate = [](const engine::Node* message) {
        return SceneTest::TextOf("Text", message) == Util::Localized("forced_update_text");
    };
    return SceneTest::Find("SuspendedView") || SceneTest::Find("DeleteRequestView") ||
           SceneTest::Find("BanPopup/Popup/Action") ||
           std::ranges::any_of(SceneTest::FindAll("BasicPopupView/Popup/Message"), isUpdate);
}

}    // namespace

RestlessFixture::RestlessFixture()
    : _onConsole(engine::console.Written.Subscribe([](const engine::ConsoleLine& line) {
        if (line.kind != engine::ConsoleKind::Exception) return;
        const bool isAboutBrokenData = line.text.starts_with("engine.FormatError");
        EXPECT_TRUE(isAboutBrokenData) << line.text << line.trace;
    })) {}

void RestlessFixture::SetUp() { ASSERT_EQ(_claim.Take(_profile, ""), engine::FolderClaim::Outcome::Taken); }

void RestlessFixture::Tell(const std::string& act) {
    constexpr std::size_t remembered = 12;
    _acts.push_back(engine::Format("{0:F2} {1}", engine::clock.UnscaledTime(), act));
    if (_acts.size() > remembered) _acts.pop_front();
    std::cout << _acts.back() << std::endl;
}

std::string RestlessFixture::LastActs() const { return engine::Join({_acts.begin(), _acts.end()}, "\n"); }

// --- the finger

bool RestlessFixture::IsOnTop(const Node& node) {
    const engine::Component* hit = engine::drawList.HitAt(MiddleOf(node));
    return hit && hit->GetNode().IsInside(node);
}

// By name: a list's many rows are as likely as the one button beside it.
std::map<std::string, std::vector<const engine::Node*>> RestlessFixture::Pressable() const {
    std::map<std::string, std::vector<const Node*>> found;
    for (const auto& top : engine::scenes.TopNodes())
        top->Visit([&](const Node& node) {
            if (!node.IsActiveInScene() || node.IsDestroyed()) return;
            if (!node.Get<engine::PointerClickHandler>() && !node.Get<engine::PointerDownHandler>()) return;
            if (IsOnTop(node)) found[node.Name()].push_back(&node);
        });
    return found;
}

// Rather something new, which leads deeper into the screens.
void RestlessFixture::PressSomething() {
    const auto pressable = Pressable();
    if (pressable.empty() || (pressable.size() == 1 && Below(3))) return;    // the only button may be the way out
    const Node* chosen = nullptr;
    for (int looks = 0; looks < 3; ++looks) {
        const Node* seen = OneOf(OneOf(pressable).second);
        if (!chosen || _presses[PathOf(*seen)] < _presses[PathOf(*chosen)]) chosen = seen;
    }
    ++_presses[PathOf(*chosen)];
    Tell("press " + PathOf(*chosen));
    const bool isField = chosen->Get<engine::InputField>();
    const Vec2 place = engine::camera.ToScreen(MiddleOf(*chosen));
    engine::input.Click(*chosen);
    if (Below(3) == 0) PressAgain(place);
    if (isField) Type();
}

// As quickly as a hand can, and wherever the first press has led.
void RestlessFixture::PressAgain(Vec2 place) {
    engine::input.Wait(1 + Below(2));
    engine::input.Press(place);
    engine::input.Wait();
    engine::input.Release();
}

Vec2 RestlessFixture::AnyPlace() {
    return {static_cast<float>(Below(engine::screen.width)), static_cast<float>(Below(engine::screen.height))};
}

void RestlessFixture::Drag() {
    const Vec2 from = AnyPlace(), to = AnyPlace();
    Tell(engine::Format("drag {0} {1} to {2} {3}", from.x, from.y, to.x, to.y));
    engine::input.Drag(from, to, 1 + Below(8));
}

void RestlessFixture::Type() {
    const std::string text = OneOf({"Merhaba!", "0", "99999999999999999999", "ğüşıöç 👍", "", "okey@example.com"});
    Tell("type " + text);
    engine::input.Type(text);
    engine::input.PressKey(OneOf({engine::Key::Enter, engine::Key::Backspace, engine::Key::Tab}));
}

// --- the world

// A minimised window still has frames, in which what was under way ends. A computer that sleeps has none.
void RestlessFixture::Pause() {
    const double seconds = OneOf({2, 20, 140, 160, 160, 1000});
    const bool sleeps = Below(4) == 0, leavesForTable = Below(2);
    Tell(engine::Format("{0} for {1} s", sleeps ? "asleep" : "minimised", seconds));
    if (leavesForTable) dev_scenarios::ScriptedVisitor().StepToTable(), Pass(0.1 * Below(10));
    engine::application.SetPaused(true);
    if (sleeps) Step(seconds);
    else Pass(seconds, 0.5);
    engine::application.SetPaused(false);
}

void RestlessFixture::ChangeWindow() {
    const auto [width, height] = OneOf({std::pair{1280, 720}, {1024, 768}, {1600, 720}});
    Tell(engine::Format("resize {0} {1}", width, height));
    Resize(width, height);
}

// The client started again, by a link or its icon, which finds the profile taken.
void RestlessFixture::StartSecondClient() {
    const std::string address = OneOf({"", "orlith-tessaro://invitation_by_link?deep_link_sub1=5001",
                                       "orlith-tessaro://gift_by_link?eventId=practice&token=practice-token",
                                       "orlith-tessaro://notificationKey?code=42", "no link"});
    Tell("a second client with \"" + address + "\"");
    ReturnProfile();
    EXPECT_EQ(engine::FolderClaim().Take(_profile, address, 0), engine::FolderClaim::Outcome::Unanswered);
    while (const auto message = _claim.NextMessage())
        if (!message->empty()) engine::application.OpenDeepLink(*message);
}

void RestlessFixture::LoseProfile() {
    Tell("the profile's folder vanishes");
    if (!engine::files::DirectoryExists(_away)) engine::files::Move(_profile, _away);
}

void RestlessFixture::ReturnProfile() {
    if (!engine::files::DirectoryExists(_away)) return;
    Tell("the profile's folder is back");
    if (engine::files::DirectoryExists(_profile)) engine::files::DeleteDirectory(_profile, /*recursive=*/true);
    engine::files::Move(_away, _profile);
}

void RestlessFixture::DoMischief() {
    const auto failure = [this] {
        const char* fault = OneOf(WebFaults);
        return engine::Format("fail {0} {1}", OneOf(EndPoints), fault);
    };
    const std::string line = Below(2) ? OneOf(Mischief) : failure();
    Tell(line);
    standin::ThrowSwitch(World(), line);
}

void RestlessFixture::UpsetPhone() {
    using enum standin::GooglePlay::Outcome;
    auto& ads = client->Ads().script;
    switch (const int what = Below(8); Tell(engine::Format("the phone's mishap {0}", what)), what) {
        case 0: return client->Store().Script(OneOf({Bought, Pending, Cancelled, Error, TooOld, Silence}));
        case 1: return client->Store().SetConnected(Below(2));
        case 2: ads.mode = OneOf({standin::AdsScript::Mode::NoAds, standin::AdsScript::Mode::InstantReward}); return;
        case 3: ads.failedLoads = 1; return;
        case 4: ads.failedDisplays = 1; return;
        case 5: ads.givesCredit = false; return;
        case 6: client->OfferWall().script.hasContent = Below(2); return;
        case 7:
            using Outcome = standin::FacebookSdk::Outcome;
            return client->Facebook().script.push_back(OneOf({Outcome::Cancelled, Outcome::Failed, Outcome::NoResult}));
    }
}

void RestlessFixture::MendPeers() {
    for (const char* line : {"mend", "none"}) standin::ThrowSwitch(World(), line);
}

void RestlessFixture::MendWorld() {
    Tell("all is well");
    ReturnProfile();
    MendPeers();
    standin::ThrowSwitch(World(), "pardon");
    World().ChangeBackend([](standin::BackendOptions& backend) {
        backend.requiresUpdate = false;
        backend.fraudAnswer = "1";
    });
    client->Ads().script = {};
    client->OfferWall().script = {};
    client->Facebook().script.clear();
    client->Store().SetConnected(true);
    for (int dialogs = 0; dialogs < 10; ++dialogs) client->Store().Decide(standin::GooglePlay::Outcome::Cancelled);
    for (Node* sheet : FindAll("PracticePurchase")) sheet->Destroy();    // Decide doesn't close it
}

void RestlessFixture::Pass(double seconds, double longFrame) {
    for (; seconds > longFrame; seconds -= longFrame) Step(longFrame);
    Step(seconds);
}

// A few presses: whatever leads on or closes, and the back key where nothing else does. Who said that he is too
// young has to wait a minute.
bool RestlessFixture::TryToGoOn(bool toTable, double longestWay) {
    Tell(toTable ? "to a table" : "home");
    dev_scenarios::ScriptedVisitor visitor;
    constexpr double secondsOfRest = 1.5, patience = 4;
    const double start = engine::clock.UnscaledTime();
    double lastElsewhere = start, lastBack = start;
    for (double now = start; now - lastElsewhere < secondsOfRest; now = engine::clock.UnscaledTime()) {
        if (now - start > longestWay) return false;
        const bool isThere = toTable ? IsAt(ContextType::Game) : IsAt(ContextType::Menu) && visitor.SeesPlayNow();
        if (!isThere) lastElsewhere = now;
        if (!isThere && now - lastBack > patience) {
            lastBack = now;
            engine::input.PressKey(engine::Key::Escape);
        }
        if (IsShutOut()) Restart();
        if (toTable) visitor.StepToTable();
        else visitor.Step();
        Step(0.1);
    }
    return true;
}

void RestlessFixture::GoOn(bool toTable) {
    constexpr double longestWay = 120;
    if (!TryToGoOn(toTable, longestWay))
        throw std::runtime_error(toTable ? "there is no way to a table" : "there is no way home");
}

// Broken peers may be reported, and a session that ends before its start, as the clock was set back. Any other failed
// precondition is our own fault.
void RestlessFixture::TearDown() {
    if (HasFailure()) std::cout << Log();
    for (const std::string& error : TakeErrors())
        EXPECT_FALSE(error.starts_with("Precondition Failed!") && !error.ends_with("SessionUtc <= endSessionUtc"))
            << error;
    IgnoreErrors();
}

// Every second player is in all experiments, also those that are commented out in the stand-in's file.
std::string RestlessFixture::ExperimentsFile() const {
    const std::string file = standin::WorldOptions().experimentsFile;
    if (GetParam() % 2) return file;
    const std::string all = folder / "experiments.json";
    engine::files::WriteText(all, engine::Replace(engine::files::ReadText(file), "\n    // ", "\n    "));
    return all;
}

}    // namespace tests
