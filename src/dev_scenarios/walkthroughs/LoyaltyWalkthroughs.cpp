// The club's popups, with the backend's answer before the login or after it.
#include "dev_scenarios/Scenarios.h"
#include "dev_scenarios/harness/IntegrationTestBase.h"
#include "dev_scenarios/harness/ViewMembers.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "social/loyalty/views/LoyaltyEndMonthView.h"
#include "social/loyalty/views/LoyaltyInfoView.h"
#include "social/loyalty/views/LoyaltyLevelUpView.h"
#include "social/loyalty/views/LoyaltyWelcomeView.h"
#include "web_api/events/social/LoyaltyEvent.h"

namespace Tessaro::Test::PlayMode::Loyalty {

// Composes the backend's answer from fixed club data and a user record that varies with News. The
// derived tests differ in what News holds and in whether Deliver comes before or after MockLogin.
class LoyaltyScenario : public IntegrationTestBase {
protected:
    // Both fields are pasted into the JSON unquoted, so an object brings its own braces. A truly
    // empty C++ string would leave a key without a value and spoil the document, hence the quoted
    // pair as default.
    struct News {    // as the backend writes it; '' is none
        std::string TypeChangeInfo = "''", LastMonthPrizeInfo = "''";
    };

    bool LoadSceneOneTime() const override { return false; }

    void Deliver(const News& news) {
        // The event is not executed here; the text is handed to it as its answer.
        const auto event = std::make_shared<LoyaltyEvent>(ServiceLocator());
        ReceiveMockWebResponse(*event, "{'user_info':" + UserInfo(news) + ",'loyalty_info':" + Club + "}");
    }
    // The default argument is evaluated where the call stands, so a missing view is reported at
    // the scenario's line and not at this one.
    template <class View> View& ExpectShown(Place place = Place::current()) {
        return ExpectPresent(FindView<View>(), engine::FullTypeName<View>(), place);
    }

private:
    // The types 0, 13 and 17 appear twice, with their minimum and with their bonus table, and the
    // two lists must stay in step. The tables keep a fixed ratio: type 13 has 1.2 times and type
    // 17 has 1.5 times the values of type 0, as in 10, 12 and 15 for 50000 chips.
    static constexpr char Club[] =
        "{'user_types':[{'type':0,'name':'Plus','min':0},{'type':13,'name':'Elit','min':1000},"
        "{'type':17,'name':'Vip','min':4000}],'prize_chip_packages':[{'bonus':65,'chips':50000},"
        "{'bonus':350,'chips':250000},{'bonus':1100,'chips':1000000},{'bonus':2500,'chips':5000000},"
        "{'bonus':6000,'chips':25000000},{'bonus':16000,'chips':100000000}],'bonus_values':{'purchase':["
        "{'type':0,'data':{'50000':10,'225000':30,'675000':60,'1500000':110,'5000000':270,'25000000':380,"
        "'100000000':850}},{'type':13,'data':{'50000':12,'225000':36,'675000':72,'1500000':132,'5000000':324,"
        "'25000000':456,'100000000':1020}},{'type':17,'data':{'50000':15,'225000':45,'675000':90,'1500000':165,"
        "'5000000':405,'25000000':570,'100000000':1275}}]}}";

    // The user is of type 13, which Club names 'Elit' with a minimum of 1000. Both 1754 and 3198
    // lie between that and the 4000 of the next type, so the record agrees with the club data.
    static std::string UserInfo(const News& news) {
        // The flag is derived from the info, so the two can't contradict each other: '' gives
        // false, an object gives true.
        const std::string typeChange = news.TypeChangeInfo == "''" ? "false" : "true";
        return "{'uid':-1,'type':13,'bonus':3198,'total_amount':1754,'earn_bonus_info':'','type_change':" + typeChange +
               ",'type_change_info':" + news.TypeChangeInfo +
               ",'seen_info_popup':null,'last_month_prize_info':" + news.LastMonthPrizeInfo + "}";
    }
};

class LoyaltyWelcomeIntegrationTest : public LoyaltyScenario {
public:
    void Test_Loyalty_Show_WelcomeView() {
        Deliver({});
        // The key marks a welcome already seen. One left by an earlier run would keep the popup
        // away, so it is removed before the login.
        Get<IPrefs>()->DeleteKey(Constants::Loyalty::LoyaltyWelcomeKey);
        MockLogin();
        auto& welcome = ExpectShown<LoyaltyWelcomeView>();
        Wait(2);
        // The handler is called by the name under which the view registers it, in place of a real
        // press.
        dev_scenarios::CallOperation(welcome, "OnMoreInfoButtonPressed");
        Wait(2);
        auto& info = ExpectShown<LoyaltyInfoView>();
        Wait(1);
        dev_scenarios::CallOperation(info, "OnBackButtonPressed");
        Wait(2);
        // Looked up again rather than taken from `welcome`, which also proves that closing the
        // info led back to the welcome.
        dev_scenarios::CallOperation(ExpectShown<LoyaltyWelcomeView>(), "OnBackButtonPressed");
        Wait(2);
        Expect(!FindView<LoyaltyWelcomeView>(), "the welcome is gone");
    }

    void Test_Loyalty_Not_Show_WelcomeView() {
        // The counterpart of the scenario above: with the key set before the login, the popup must
        // stay away.
        Get<IPrefs>()->SetData(Constants::Loyalty::LoyaltyWelcomeKey, true);
        MockLogin();
        Expect(!engine::scenes.First<LoyaltyWelcomeView>(true), "no welcome is made");
    }
};

class LoyaltyLevelUpIntegrationTest : public LoyaltyScenario {
public:
    // The answer is already there when the login runs, so the popup is expected as soon as
    // MockLogin returns.
    void Test_Loyalty_Show_LevelUp_InStart() {
        Deliver(LoyaltyLevelUpEliteResponse);
        MockLogin();
        ExpectShown<LoyaltyLevelUpView>();
        Wait(1);
    }

    void Test_Loyalty_Show_LevelUp_InMenu() {
        MockLogin();
        Deliver(LoyaltyLevelUpEliteResponse);
        // Here the answer arrives with the menu already open, and the popup gets a second to
        // appear.
        Wait(1);
        ExpectShown<LoyaltyLevelUpView>();
        Wait(3);
    }

private:
    // Tells of a rise from type 0 to 13, in line with the type in UserInfo. The prize info keeps
    // its default, so the answer holds no other news.
    const News LoyaltyLevelUpEliteResponse{.TypeChangeInfo = "{'new_type':13,'old_type':0}"};
};

class LoyaltyMonthEndIntegrationTest : public LoyaltyScenario {
public:
    void Test_Loyalty_Show_Win_MonthEnd_InStart() { ShowInStart(LoyaltyWinEndMonthResponse); }
    void Test_Loyalty_Show_Lost_MonthEnd_InStart() { ShowInStart(LoyaltyLostEndMonthResponse); }

    void Test_Loyalty_Show_Win_MonthEnd_ReceivedResponse_InMenu() {
        MockLogin();
        Deliver(LoyaltyWinEndMonthResponse);
        Wait(1);
        ExpectShown<LoyaltyEndMonthView>();
    }

private:
    // Serves win and loss alike. Both show the same view class, so the check covers that the popup
    // appears and not which result it displays.
    void ShowInStart(const News& news) {
        Deliver(news);
        MockLogin();
        ExpectShown<LoyaltyEndMonthView>();
        Wait(1);
    }

    // The two answers differ in bonus and chips, 500 and 1000 against 50 and 0. The type change
    // stays '', so neither also reports a new level.
    const News LoyaltyWinEndMonthResponse{
        .LastMonthPrizeInfo = "{'bonus':500,'chips':1000,'date':{'start':'01.01.2020','finish':'30.01.2020'}}"};
    const News LoyaltyLostEndMonthResponse{
        .LastMonthPrizeInfo = "{'bonus':50,'chips':0,'date':{'start':'01.01.2020','finish':'30.01.2020'}}"};
};

}    // namespace Tessaro::Test::PlayMode::Loyalty

// LoyaltyScenario itself isn't added, as it only holds what the three classes share.
void dev_scenarios::AddLoyaltyWalkthroughs(ScenarioList& list) {
    using Welcome = Tessaro::Test::PlayMode::Loyalty::LoyaltyWelcomeIntegrationTest;
    list.Add<Welcome>("LoyaltyWelcomeIntegrationTest", {SCENARIO(Welcome, Test_Loyalty_Show_WelcomeView),
                                                        SCENARIO(Welcome, Test_Loyalty_Not_Show_WelcomeView)});
    using LevelUp = Tessaro::Test::PlayMode::Loyalty::LoyaltyLevelUpIntegrationTest;
    list.Add<LevelUp>("LoyaltyLevelUpIntegrationTest", {SCENARIO(LevelUp, Test_Loyalty_Show_LevelUp_InStart),
                                                        SCENARIO(LevelUp, Test_Loyalty_Show_LevelUp_InMenu)});
    using MonthEnd = Tessaro::Test::PlayMode::Loyalty::LoyaltyMonthEndIntegrationTest;
    list.Add<MonthEnd>("LoyaltyMonthEndIntegrationTest",
                       {SCENARIO(MonthEnd, Test_Loyalty_Show_Win_MonthEnd_InStart),
                        SCENARIO(MonthEnd, Test_Loyalty_Show_Lost_MonthEnd_InStart),
                        SCENARIO(MonthEnd, Test_Loyalty_Show_Win_MonthEnd_ReceivedResponse_InMenu)});
}
