// The screens that give something away.
#include "dev_scenarios/Scenarios.h"
#include "dev_scenarios/harness/PlayModeTestBase.h"
#include "engine/render/camera.h"
#include "shell/ui/UIComplementButton.h"
#include "shell/utils/Util.h"
#include "store/daily_bonus/DailyBonusView.h"
#include "store/models/TimeBonusModel.h"
#include "store/time_bonus/TimeBonusView.h"
#include "store/wheel/FortuneWheelScrollView.h"
#include "store/wheel/FortuneWheelView.h"

namespace Tessaro::Test::PlayMode::TimeBonus {

// Sample prizes and times, six of each, handed to TimeBonusModel together. The scenarios count
// down from the first time, 300.
class TimeBonusTestBase : public PlayModeTestBase {
protected:
    const std::vector<int> _prizes{100, 250, 500, 1000, 2500, 5000};
    const std::vector<int> _times{300, 600, 1200, 2700, 5400, 7200};
};

class TimeBonusTest : public TimeBonusTestBase {
public:
    // Time is played by calling Tick with falling values, 300, 295 and so on to 275, and the waits
    // only let a person watch the line grow.
    void FillAnimTest() {
        constexpr int elapsed = 25;
        // The reference stays usable after Open returns, as the view belongs to the scene and not
        // to that method.
        TimeBonusView& view = Open();
        for (int left = _times[0]; left >= _times[0] - elapsed; left -= 5) {
            view.Tick(left);
            Wait(0.2);
        }
        // After the last tick 25 of 300 have passed, about 0.083. The comparison is exact, so the
        // view must divide in float as well, and `elapsed` must be a multiple of the step of 5:
        // with 27 the loop would still end at 275.
        Expect(Part<engine::Image>(view, "mainChestTimeLine").Fill() == static_cast<float>(elapsed) / _times[0],
               "the line shows the time that has passed");
        Wait(1);
    }

    void CollectStateTest() {
        TimeBonusView& view = Open();
        // The step of 20 divides 300, so the sixteenth and last tick is exactly 0; a step that
        // doesn't would end the countdown early and leave the line short of full.
        for (int left = _times[0]; left >= 0; left -= 20) {
            view.Tick(left);
            Wait(0.1);
        }
        view.OpenChest();
        // Gives the view a frame to show the opened state before it is checked.
        WaitFrame();
        Expect(Part<engine::Image>(view, "mainChestTimeLine").Fill() == 1, "the line is full");
        // Compared with the localized text, so the check holds whatever language the client runs
        // in.
        Expect(Part<engine::Text>(view, "mainChestRemainingTime").GetText() == Util::Localized("collect"),
               "the chest asks to be collected");
        Wait(1);
    }

private:
    TimeBonusView& Open() {
        TimeBonusView& view = CreateViewRoutine<TimeBonusView>(ViewName::TimeBonus);
        // No listener is given, since these scenarios look only at what the view itself shows.
        view.Initialize(std::make_shared<TimeBonusModel>(_prizes, _times), {}, /*listener=*/nullptr);
        Wait(1);
        return view;
    }
    // Both the node under the collect button and its component of type T must exist; if either is
    // missing, the scenario fails with the part's name.
    template <class T> static T& Part(const TimeBonusView& view, const std::string& name) {
        return ExpectPresent(
            ExpectPresent(view.GetNode().Find("BesideRack/SafeArea/CollectButton/" + name), name).Get<T>(), name);
    }
};

}    // namespace Tessaro::Test::PlayMode::TimeBonus

namespace Tessaro::Test::PlayMode::UI {

// Uses the list of chests as a sample of something that closes on a touch elsewhere. Touches are
// passed in by direct calls, so no real pointer is needed.
class UIComplementButtonTest : public PlayModeTestBase {
public:
    void OutsideTouchTest() {
        TimeBonusView& view = CreateViewRoutine<TimeBonusView>(ViewName::TimeBonus);
        Wait(1);
        view.OnClick();
        Wait(1);
        const engine::Node& list =
            ExpectPresent(view.GetNode().Find("BesideRack/SafeArea/ChestList"), "the list of chests");
        Expect(list.IsActive(), "a click opens it");

        auto& outside = ExpectPresent(view.GetNode().Get<UIComplementButton>(), "what hears of touches outside");
        // The centre is surely inside the list, but it is in the list's own space, while the check
        // below takes screen coordinates: hence the way through world space and the camera.
        const engine::Vec3 middle = list.World().Point(list.Get<engine::Rectangle>()->Area().Center());
        outside.CheckTouchUpOutside(engine::camera.ToScreen(middle.XY()));
        // The wait comes before the check so that a list that closes with some delay is noticed
        // too.
        Wait(1);
        Expect(list.IsActive(), "a touch inside leaves it open");
        // Negative coordinates lie off the screen, so this point is outside the list at any
        // resolution.
        outside.CheckTouchUpOutside({-100, -100});
        Wait(2);
        Expect(!list.IsActive(), "a touch outside closes it");
    }
};

}    // namespace Tessaro::Test::PlayMode::UI

namespace Tessaro::Test::PlayMode::DailyBonus {

class DailyBonusViewTest : public PlayModeTestBase {
public:
    void TestOpenFirstDayNew() { OpenOnDay(1); }
    void TestOpenFourthDayNew() { OpenOnDay(4); }
    void TestOpenSeventhDayNew() { OpenOnDay(7); }

private:
    // `sequence` counts from 1, like the keys of the table, and the callers take the first, the
    // middle and the last day. Nothing is checked by code: a person looks at the view and leaves
    // with Escape.
    void OpenOnDay(int sequence) {
        const DailyBonusData::ChipsByDay chipsByDay{{"1", 500},  {"2", 600},  {"3", 700}, {"4", 900},
                                                    {"5", 1200}, {"6", 1500}, {"7", 2000}};
        DailyBonusView& view = CreateViewRoutine<DailyBonusView>(ViewName::DailyBonusNewView);
        Wait(1);
        view.SetDailyBonusData(chipsByDay, sequence);
        WaitForKey(engine::Key::Escape);
        WaitFrame();
    }
};

}    // namespace Tessaro::Test::PlayMode::DailyBonus

namespace Tessaro::Test::PlayMode::FortuneWheel {

class FortuneWheelSpinTest : public PlayModeTestBase {
public:
    void OpenTest() {
        engine::Node& page = CreateViewRoutine<FortuneWheelView>(ViewName::FortuneWheel).GetNode();
        // The created view is the page, but filling is done by the popup above it, so that is
        // looked up among the parents.
        ExpectPresent(page.GetInParents<FortuneWheelScrollView>(), "the popup around the page")
            .FillClaimableWheel({}, *Wheel::CreateDummy(), /*isDoublePrized=*/false, {});
        WaitForKey(engine::Key::Escape);
    }

    void MultipleSpinObject() {
        WheelListContent content;
        while (content.Wheels.size() < 10) content.Wheels.emplace_back(Wheel::CreateDummy())->Type = WheelType::Super;
        CreateViewRoutine<FortuneWheelScrollView>(ViewName::FortuneWheel).FillAvailableWheels(content);
        WaitForKey(engine::Key::Escape);
    }

    void OnSpinClicked() { WaitFrame(); }
};

}    // namespace Tessaro::Test::PlayMode::FortuneWheel

// A scenario method gets into the list only through its SCENARIO entry here, so a new one needs
// both the method and an entry.
void dev_scenarios::AddBonusWalkthroughs(ScenarioList& list) {
    namespace PlayMode = Tessaro::Test::PlayMode;
    using Chest = PlayMode::TimeBonus::TimeBonusTest;
    list.Add<Chest>("TimeBonusTest", {SCENARIO(Chest, FillAnimTest), SCENARIO(Chest, CollectStateTest)});
    using Outside = PlayMode::UI::UIComplementButtonTest;
    list.Add<Outside>("UIComplementButtonTest", {SCENARIO(Outside, OutsideTouchTest)});
    using Daily = PlayMode::DailyBonus::DailyBonusViewTest;
    list.Add<Daily>("DailyBonusViewTest", {SCENARIO(Daily, TestOpenFirstDayNew), SCENARIO(Daily, TestOpenFourthDayNew),
                                           SCENARIO(Daily, TestOpenSeventhDayNew)});
    using Wheels = PlayMode::FortuneWheel::FortuneWheelSpinTest;
    list.Add<Wheels>("FortuneWheelSpinTest", {SCENARIO(Wheels, OpenTest), SCENARIO(Wheels, MultipleSpinObject),
                                              SCENARIO(Wheels, OnSpinClicked)});
}
