#include "analytics/game/ILocalTrackingService.h"
#include "shell/screens/BaseView.h"
#include "shell/screens/DisposableBaseController.h"
#include "shell/screens/ILoadingController.h"
#include "shell/screens/ITransitionController.h"
#include "shell/screens/NewAutoDisplayableService.h"
#include "shell/screens/ThemeModel.h"
#include "tests/support/client/screens_fixture.h"
#include "tests/support/fakes/log_lines.h"

namespace Tessaro {
namespace {

std::string events;    // what happened, in order
void Note(const std::string& event) { events += (events.empty() ? "" : " ") + event; }

engine::Event<> bell;

struct ISampleView : virtual IView {};

class SampleView : public BaseView, public ISampleView {
public:
    void Show() override { BaseView::Show(), Note("visible"); }
    void Hide() override { BaseView::Hide(), Note("hidden"); }
    void Dispose() override { BaseView::Dispose(), Note("gone"); }
};

class SampleApplier : public ThemeApplierBase {
public:
    Tessaro::ThemeType ThemeType() const override { return Tessaro::ThemeType::WinterTheme; }
    void Activate() override { Note("winter"); }
    void StartAnimations() override { Note("snow"); }
};

template <class Base> class Sample : public Base, public ITrackable {
public:
    Sample(IServiceLocator& locator, ViewName view) : Base(locator, /*context=*/nullptr), _view(view) {}
    bool TriggerLoadingAnimation() const override { return true; }
    std::string TrackingName() const override { return "sample"; }

protected:
    engine::Task<> LoadView() override {
        Note("load");
        return this->TakeView(this->ViewGenerator->template GetViewFromMiddle<ISampleView>(_view),
                              [this](const engine::Ref<ISampleView>& view) { this->OnViewCreated(view); });
    }
    void OnViewLoaded() override {
        Note("wired");
        this->WhileLoaded(bell, [] { Note("heard"); });
    }
    void OnViewUnloadStarted() override { Note("unwired"); }
    void OnViewShown() override {
        Base::OnViewShown();
        Note("shown");
    }

private:
    const ViewName _view;
};
using Screen = Sample<BaseController>;
using Popup = Sample<DisposableBaseController>;

class Controllers : public tests::ScreensTest {
protected:
    Controllers() {
        engine::components.Add<SampleView>("SampleView");
        engine::components.Add<SampleApplier>("SampleApplier");
        WriteView("LobbyView", R"(<node name="LobbyView"><SampleView themeAppliers="."/><SampleApplier/></node>)");
        WriteView("ChatView", R"(<node name="ChatView"/>)");    // lacks the component
        Wait(1);
        events.clear();
    }

    // "wait" lets a view arrive; "?" notes what is open and whether the overlay is up.
    template <class Controller> std::string Run(const std::string& steps, ViewName view = ViewName::LobbyView) {
        events.clear();
        auto controller = std::make_shared<Controller>(*locator, view);
        std::istringstream words(steps);
        for (std::string step; words >> step;) {
            if (step == "show") engine::ReportIfFails(controller->Show([] { Note("callback"); }));
            if (step == "hide") controller->Hide();
            if (step == "dispose") controller->Dispose();
            if (step == "drop") controller.reset();
            if (step == "wait") Wait(0.5);
            if (step == "ring") bell.Raise();
            if (step == "winter") locator->Get<ThemeModel>()->SetActiveTheme(ThemeType::WinterTheme);
            if (step == "?")
                Note("(" + locator->Get<ILocalTrackingService>()->GetActivePath(9) +
                     (locator->Get<ILoadingController>()->IsActive() ? " loading)" : ")"));
        }
        if (controller) controller->Dispose();
        locator->Get<ThemeModel>()->SetActiveTheme(ThemeType::Default);
        Wait(0.5);
        EXPECT_EQ(On("Middle", "LobbyView"), nullptr) << steps << " left a view behind";
        return events;
    }
};

TEST_F(Controllers, LoadShowAndHideTheirViewsInOrder) {
    EXPECT_EQ(Run<Popup>("show ? wait ? winter hide winter ?"),
              "load ( loading) wired visible callback shown (sample) winter snow hidden unwired gone () unwired");
    EXPECT_EQ(Run<Screen>("winter show wait hide winter ? show ?"),
              "load wired visible callback shown winter snow hidden winter snow () visible callback shown (sample) "
              "unwired gone");
}

TEST_F(Controllers, ListenWhileTheirViewIsThere) {
    EXPECT_EQ(Run<Popup>("ring show ring wait ring hide ring show wait ring"),
              "load wired visible callback shown heard hidden unwired gone "
              "load wired visible callback shown heard unwired gone");

    struct Ringing : Popup {
        using Popup::Popup;
        ~Ringing() override { bell.Raise(); }
    };
    auto undisposed = std::make_shared<Ringing>(*locator, ViewName::LobbyView);
    engine::ReportIfFails(undisposed->Show(nullptr));
    Wait(0.5);
    events.clear();
    undisposed.reset();
    EXPECT_EQ(events, "");    // handlers that run now would use destroyed members
    On("Middle", "LobbyView")->Destroy();
}

TEST_F(Controllers, AreHiddenBeforeTheirViewArrives) {
    // A popup lets go of the view under way; the next show isn't affected.
    EXPECT_EQ(Run<Popup>("show hide ? wait"), "load unwired () gone unwired");
    EXPECT_EQ(Run<Popup>("show hide show wait ?"),
              "load unwired load gone wired visible callback shown (sample) unwired gone");
    EXPECT_EQ(Run<Popup>("hide show wait"), "unwired load wired visible callback shown unwired gone");
    // A screen keeps the view for later.
    EXPECT_EQ(Run<Screen>("show hide wait ? show"), "load hidden () wired visible callback shown unwired gone");
    EXPECT_EQ(Run<Screen>("show show wait"), "load load wired visible callback shown gone unwired gone");
    // A controller that ends while its view is under way leaves nothing behind.
    EXPECT_EQ(Run<Screen>("show dispose wait ?"), "load unwired gone () unwired");
    EXPECT_EQ(Run<Screen>("show drop wait"), "load gone");
}

TEST_F(Controllers, CanBeShownAgainAfterTheirViewFailed) {
    for (const ViewName broken : {ViewName::ChatView, ViewName::DoubleKillView}) {
        const auto controller = std::make_shared<Popup>(*locator, broken);
        const engine::Task<> showing = controller->Show(nullptr);
        EXPECT_EQ(locator->Get<ILoadingController>()->IsActive(), !showing.IsDone());
        Wait(0.5);
        EXPECT_TRUE(showing.Error());
        EXPECT_FALSE(controller->ViewLoading());
        EXPECT_FALSE(locator->Get<ILoadingController>()->IsActive());
    }
}

// --- popups that open by themselves

class Announcement : public Popup, public IAutoDisplayable {
public:
    Announcement(IServiceLocator& locator, std::string name, int priority, ViewName view = ViewName::LobbyView)
        : Popup(locator, view), _name(std::move(name)), _priority(priority) {}
    int GetPriority() const override { return _priority; }
    bool TriggerLoadingAnimation() const override { return false; }    // or the overlay covers the popup before it
    using DisposableBaseController::RequestAutoDisplay;

protected:
    engine::Task<> LoadView() override { return RequestAutoDisplay(); }
    void OnRequestDisplaySucceed() override {
        Note(_name);
        engine::ReportIfFails(Popup::LoadView());
    }
    void OnRequestDisplayFailed() override { Note("no-" + _name); }

private:
    const std::string _name;
    const int _priority;
};

class AutoDisplay : public Controllers {
protected:
    std::shared_ptr<Announcement> Open(const char* name, int priority, ViewName view = ViewName::LobbyView) {
        auto popup = std::make_shared<Announcement>(*locator, name, priority, view);
        engine::ReportIfFails(popup->Show(nullptr));
        return popup;
    }
    static std::string Turns() {    // without what the popups themselves note
        std::string turns;
        std::istringstream words(std::exchange(events, ""));
        for (std::string word; words >> word;)
            if (std::isupper(word.back())) turns += word + " ";
        return turns;
    }
};

TEST_F(AutoDisplay, ShowsOneAtATimeByPriorityAndOrder) {
    const auto first = Open("A", 100);
    Wait(0.5);
    const std::vector popups{Open("B", 20), Open("C", 3), Open("D", 20), Open("E", 0)};
    Wait(0.5);
    EXPECT_EQ(Turns(), "A ");
    first->Hide();
    for (const int next : {3, 1, 0, 2}) {
        Wait(0.5);
        EXPECT_TRUE(popups[next]->ViewLoaded());
        popups[next]->Hide();
    }
    Wait(0.5);
    EXPECT_EQ(Turns(), "E C B D ");
}

TEST_F(AutoDisplay, RefusesWithdrawsAndForgets) {
    const auto shown = Open("A", 1), waiting = Open("B", 2);
    Wait(0.5);
    EXPECT_TRUE(shown->RequestAutoDisplay().Error());      // on display
    EXPECT_TRUE(waiting->RequestAutoDisplay().Error());    // waits already
    EXPECT_EQ(Turns(), "A no-A no-B ");
    waiting->Hide();
    engine::ReportIfFails(waiting->Show(nullptr));    // asks anew
    shown->Hide();
    Wait(0.5);
    EXPECT_EQ(Turns(), "no-B B ");
    EXPECT_TRUE(waiting->ViewLoaded());
    waiting->Hide();

    const auto broken = Open("C", 1, ViewName::ChatView);
    { const auto dropped = Open("D", 1); }
    const auto next = Open("E", 2);
    Wait(1);
    EXPECT_EQ(Turns(), "C E ");    // neither the broken nor the dropped one holds up the others
    next->Hide();
}

TEST_F(AutoDisplay, WaitsUntilTheCurtainHasGone) {
    const auto curtain = locator->Get<ITransitionController>();
    curtain->AnimateOpen();
    const auto popup = Open("A", 1);
    Wait(3);
    curtain->AnimateClose([this] { EXPECT_EQ(Turns(), ""); });
    Wait(3);
    EXPECT_EQ(Turns(), "A ");
    popup->Hide();
}

TEST_F(AutoDisplay, PausesAfterAChangeOfEnvironment) {
    const auto shown = Open("A", 1), waiting = Open("B", 2);
    Wait(0.2);
    std::static_pointer_cast<AutoDisplayService>(locator->Get<IAutoDisplayViewService>())->Clear();
    const auto early = Open("C", 1);
    Wait(0.3);
    EXPECT_EQ(Turns(), "A no-B ");
    Wait(0.3);
    EXPECT_EQ(Turns(), "C ");
    shown->Hide();
    Wait(0.5);
    early->Hide();
}

TEST_F(AutoDisplay, HasAnAlternativeThatIsMorePatient) {
    NewAutoDisplayableService service(*locator);
    const auto first = std::make_shared<Announcement>(*locator, "A", 1),
               second = std::make_shared<Announcement>(*locator, "B", 2);
    const auto turn = service.RequestDisplay(first), waiting = service.RequestDisplay(second),
               again = service.RequestDisplay(second);
    EXPECT_EQ(waiting, again);
    Wait(0.1);
    EXPECT_TRUE(turn.Result());
    const auto lines = fakes::LogLines::Listen();
    service.Clear();
    EXPECT_THAT(lines->lines, testing::Contains(testing::HasSubstr("RequestDisplay on disposed for 2, ex: ")));
    Logger::SetLogger(nullptr);
    const auto next = service.RequestDisplay(second);
    Wait(0.1);
    EXPECT_FALSE(waiting.Result());
    EXPECT_TRUE(next.Result());
}

}    // namespace
}    // namespace Tessaro
