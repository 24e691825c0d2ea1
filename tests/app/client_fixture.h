#pragma once
#include "app/contexts/BaseContext.h"
#include "app/contexts/TransitionManager.h"
#include "server_link/models/UserModel.h"
#include "shell/screens/BaseController.h"
#include "shell/screens/BaseView.h"
#include "shell/screens/ITransitionController.h"
#include "tests/support/client/whole_client_fixture.h"
#include "tests/support/fakes/ads.h"
#include "tests/support/fakes/facebook.h"
#include "tests/support/fakes/log_lines.h"
#include "tests/support/fakes/login_flow.h"
#include "tests/support/fakes/notifications.h"
#include "tests/support/fakes/remote_layer.h"
#include "tests/support/fakes/silent_backend.h"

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

// The whole client on its login screen: the test plays the connection, the login and the phone's services.
class ClientTest : public WholeClientTest {
protected:
    ClientTest() {
        WriteView("LobbyView",
                  "<node name='LobbyView'><Rectangle fill='Both'/><Image hits='false'/><TestView/></node>");
        engine::components.Add<TestView>("TestView");
        Replace<IRemoteLayer>(remoteLayer);
        Replace<ILoginFlowFactory>(logins);
        Replace<IWebService>(std::make_shared<fakes::SilentBackend>());
        Replace<IFacebookService>(facebook);
        Replace<ITapJoyService>(tapJoy);
        Replace<IPushNotificationService>(pushNotifications);
    }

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
    std::shared_ptr<fakes::RemoteLayer> remoteLayer = std::make_shared<fakes::RemoteLayer>();
    std::shared_ptr<fakes::LoginFlows> logins = std::make_shared<fakes::LoginFlows>();
    std::shared_ptr<fakes::Facebook> facebook = std::make_shared<fakes::Facebook>();
    std::shared_ptr<fakes::TapJoy> tapJoy = std::make_shared<fakes::TapJoy>();
    std::shared_ptr<fakes::PushNotifications> pushNotifications = std::make_shared<fakes::PushNotifications>();
};

}    // namespace tests
