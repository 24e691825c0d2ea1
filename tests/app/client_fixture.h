#pragma once
#include <gtest/gtest.h>

#include <fstream>

#include "app/contexts/BaseContext.h"
#include "app/contexts/TransitionManager.h"
#include "app/startup/MainScene.h"
#include "app/startup/Views.h"
#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/storage/files.h"
#include "server_link/models/UserModel.h"
#include "shell/screens/BaseController.h"
#include "shell/screens/BaseView.h"
#include "shell/screens/ITransitionController.h"
#include "standin/ad_services.h"
#include "standin/facebook.h"
#include "standin/game_services.h"
#include "standin/log_lines.h"
#include "standin/login_flow.h"
#include "standin/notification_services.h"
#include "standin/remote_layer.h"
#include "tests/support/temporary_directory.h"

namespace tests {

using namespace Tessaro;

struct TestView : BaseView {};

// A screen that writes down what happens to it. N only makes it another class.
template <int N> class TestScreen : public BaseController, public IBackButtonClickable {
public:
    TestScreen(IServiceLocator& locator, IContext* context, std::string& events, ViewName view = ViewName::LobbyView)
        : BaseController(locator, context), _events(events), _viewName(view) {}

    bool isAllowed = true, hasCurtain = false;

    void Focus() override { Write("+"); }
    void UnFocus() override { Write("-"); }
    void OnAndroidBack() override { Write(" back"); }
    bool IsPreconditionsSatisfied() const override { return isAllowed; }
    bool TriggersTransitionAnimation() const override { return hasCurtain; }

protected:
    engine::Task<> LoadView() override {
        return TakeView<IView>(ViewGenerator->GetViewFromBottom<IView>(_viewName),
                               [this](const engine::Ref<IView>& view) { OnViewCreated(view); });
    }
    void OnViewLoaded() override { Write(" loaded"); }
    void OnViewUnloadStarted() override { Write(" unloaded"); }

private:
    void Write(const char* what) { _events += std::to_string(N) + what + "|"; }

    std::string& _events;
    const ViewName _viewName;
};

// A context whose main screen is shown, not opened.
class TestContext : public BaseContext {
public:
    using BaseContext::Add, BaseContext::Get, BaseContext::ServiceLocator;

    TestContext(std::shared_ptr<IServiceLocator> locator, std::string& events, ViewName mainView)
        : BaseContext(std::move(locator)), _events(events) {
        Add<TestScreen<0>>(std::make_shared<TestScreen<0>>(*ServiceLocator, this, events, mainView));
        Add<TestScreen<1>>(std::make_shared<TestScreen<1>>(*ServiceLocator, this, events));
        Add<TestScreen<2>>(std::make_shared<TestScreen<2>>(*ServiceLocator, this, events));
    }
    std::optional<engine::Task<>> ShowMain() override { return Get<TestScreen<0>>()->Show(nullptr); }

private:
    void OnContextBack() override { _events += "back|"; }
    std::string& _events;
};

// The whole client on a clock in hand, without a window. What isn't built yet is stood in for.
class ClientTest : public testing::Test {
protected:
    ClientTest() {
        engine::clock.TakeInHand();
        engine::camera.FitScreen({1280, 720});
        engine::files::SetDataDirectory(_folder / "data");
        std::ofstream(_folder / "LobbyView.xml") << "<node name='LobbyView'><Rectangle fill='Both'/><TestView/></node>";
        engine::SetViewFolders({_folder.Path(), "assets/views"});
        RegisterViews();
        engine::components.Add<TestView>("TestView");
    }
    ~ClientTest() override {
        Logger::SetLogger(nullptr);
        engine::scenes.Clear();
        engine::input.Reset();
        engine::SetViewFolders({"assets/views"});
        engine::files::SetDataDirectory("");
        engine::clock.Release();
    }

    void Start() {
        LoadMainScene([this](MasterServiceLocator& masterLocator) {
            master = &masterLocator;
            using enum ContextInitializerType;
            master->Add<IRemoteLayer>(Master, remoteLayer);
            master->Add<ILoginFlowFactory>(Master, logins);
            master->Add<IFacebookService>(Master, facebook);
            master->Add<IRewardedAdService>(Master, ads);
            master->Add<ITapJoyService>(Master, tapJoy);
            master->Add<IPushNotificationService>(Master, pushNotifications);
            master->Add<ILocalNotificationService>(Master, localNotifications);
            master->Add<IDeepLinkService>(Master, deepLinks);
            if (registerMore) registerMore();
            standin::RegisterGameServices(masterLocator);    // the rest
        });
        Wait(0.02);
        engine::clock.Advance(0);    // what the start handed to the pool has ended, and logs no more
    }
    static void Wait(double seconds) {
        constexpr double frame = 0.02;
        for (double waited = 0; waited < seconds - frame / 2; waited += frame) engine::StepFrame(frame);
    }
    template <class T> std::shared_ptr<T> Get() const { return master->Get<T>(ContextInitializerType::Master); }

    // From now on the three contexts have test screens; 0 is the main one.
    void UseTestContexts(ViewName menuView = ViewName::LobbyView) {
        struct Initializer : IContextInitializer {
            explicit Initializer(ContextInitializerType type) : type(type) {}
            std::shared_ptr<IServiceLocator> Initialize(MasterServiceLocator& locator) override {
                return std::make_shared<ContextServiceLocator>(type, locator);
            }
            const ContextInitializerType type;
        };
        ContextMakers makers;
        for (const auto type :
             {ContextInitializerType::Login, ContextInitializerType::Menu, ContextInitializerType::Game})
            makers[type] = {
                std::make_shared<Initializer>(type), [=, this](const std::shared_ptr<IServiceLocator>& locator) {
                    events += engine::EnumName(type) + "|";
                    const auto made = std::make_shared<TestContext>(
                        locator, events, type == ContextInitializerType::Menu ? menuView : ViewName::LobbyView);
                    context = made;
                    return made;
                }};
        std::dynamic_pointer_cast<TransitionManager>(Get<ITransitionManager>())->Initialize(*master, makers);
    }
    void Switch(ContextInitializerType type) { Get<ITransitionManager>()->Switch(type); }
    std::string TakeEvents() { return std::exchange(events, {}); }

    std::string events;
    std::weak_ptr<TestContext> context;
    std::function<void()> registerMore;
    MasterServiceLocator* master = nullptr;
    std::shared_ptr<standin::RemoteLayer> remoteLayer = std::make_shared<standin::RemoteLayer>();
    std::shared_ptr<standin::LoginFlows> logins = std::make_shared<standin::LoginFlows>();
    std::shared_ptr<standin::Facebook> facebook = std::make_shared<standin::Facebook>();
    std::shared_ptr<standin::RewardedAds> ads = std::make_shared<standin::RewardedAds>();
    std::shared_ptr<standin::TapJoy> tapJoy = std::make_shared<standin::TapJoy>();
    std::shared_ptr<standin::PushNotifications> pushNotifications = std::make_shared<standin::PushNotifications>();
    std::shared_ptr<standin::LocalNotifications> localNotifications = std::make_shared<standin::LocalNotifications>();
    std::shared_ptr<standin::DeepLinks> deepLinks = std::make_shared<standin::DeepLinks>();

private:
    TemporaryDirectory _folder;
};

}    // namespace tests
