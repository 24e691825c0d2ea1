#include "engine/base/clock.h"
#include "engine/frame.h"
#include "server_link/messaging/NetworkUILocker.h"
#include "server_link/messaging/RemoteLayer.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/requests/GameRequest.h"
#include "shell/events/TweenTimingManager.h"
#include "shell/locator/ServiceLocator.h"
#include "shell/screens/ILoadingController.h"
#include "tests/support/fakes/overlays.h"
#include "tests/support/fakes/socket_service.h"

using namespace Tessaro;

namespace {

struct NewsResponse : IResponse {};

using Names = std::vector<std::string>;

class RemoteLayerTest : public testing::Test {
public:
    RemoteLayerTest() {
        engine::clock.TakeInHand();
        locator.Add<ITimingManager>(timingManager);
        locator.Add<ILoadingController>(loading);
        remoteLayer = std::make_unique<RemoteLayer>(line, timingManager, std::make_unique<NetworkUILocker>(locator));
        subscription =
            remoteLayer->RegisterForConnectionState({.Disconnected = [this] { happened.push_back("disconnected"); }});
        remoteLayer->OnServiceConnected();
    }
    ~RemoteLayerTest() override { engine::clock.Release(); }

    // An answer; `apply` is what it does to the models.
    void Receive(int number, int errorCode = 0, std::function<void()> apply = {}) {
        struct Command : IResponseCommand {
            std::function<std::shared_ptr<IResponse>()> Run;
            std::shared_ptr<IResponse> ExecuteCommand(const std::string&) override { return Run(); }
        };
        const auto command = std::make_shared<Command>();
        command->Run = [=, this] {
            happened.push_back(std::to_string(number));
            if (apply) apply();
            const auto response = std::make_shared<NewsResponse>();
            response->Command = number;
            response->ErrorCode = errorCode;
            return response;
        };
        remoteLayer->OnResponseReceived(command, number, "{}");
    }
    Names Heard() { return std::exchange(happened, {}); }

    Meridane::ServiceLocating::DictionaryServiceLocator<int> services;
    Meridane::ServiceLocating::ContextBoundServiceLocator<int> locator{0, services};
    const std::shared_ptr<TweenTimingManager> timingManager = std::make_shared<TweenTimingManager>();
    const std::shared_ptr<fakes::Loading> loading = std::make_shared<fakes::Loading>();
    const std::shared_ptr<fakes::SocketService> line = std::make_shared<fakes::SocketService>();
    std::unique_ptr<RemoteLayer> remoteLayer;
    Names happened;
    IRemoteLayer::ConnectionStateSubscription subscription;
};

TEST_F(RemoteLayerTest, HoldsAnswersBackUntilItGoesOn) {
    remoteLayer->Pause();
    Receive(4008, 0, [this] { remoteLayer->Pause(); });
    Receive(4002);
    Receive(ServerCommands::Legal);
    Receive(ServerCommands::Ping);    // its answer concerns the connection, not a context
    EXPECT_EQ(Heard(), (Names{"9000", "3010"}));
    remoteLayer->Resume();
    EXPECT_EQ(Heard(), Names{"4008"});
    Receive(4010);
    remoteLayer->Resume();
    EXPECT_EQ(Heard(), (Names{"4002", "4010"}));

    remoteLayer->Pause();
    Receive(4008);
    remoteLayer->Reset();
    remoteLayer->Resume();
    Receive(4002, 0, [] { throw std::runtime_error("a model is in trouble"); });
    EXPECT_EQ(Heard(), Names{"4002"});
}

TEST_F(RemoteLayerTest, TellsEachListenerOnceAlsoThroughAPause) {
    const auto listen = [this](const std::string& name, bool pauses = false) {
        return remoteLayer->RegisterForResponse<NewsResponse>([=, this](const NewsResponse&) {
            happened.push_back(name);
            if (pauses) remoteLayer->Pause();
        });
    };
    const auto first = listen("first", /*pauses=*/true);
    const auto second = listen("second", /*pauses=*/true);
    auto leaving = listen("leaving");
    const auto other =
        remoteLayer->RegisterForResponse<IResponse>([this](const IResponse&) { happened.push_back("other"); });
    Receive(1);
    EXPECT_EQ(Heard(), (Names{"1", "first"}));
    const auto late = listen("late");
    leaving.Cancel();
    Receive(2);
    remoteLayer->Resume();
    EXPECT_EQ(Heard(), Names{"second"});
    remoteLayer->Resume();
    EXPECT_EQ(Heard(), (Names{"late", "2", "first"}));
}

TEST_F(RemoteLayerTest, OffersAReconnectUnlessThePlayerLeft) {
    remoteLayer->Disconnect(true);
    Receive(1);
    remoteLayer->Send(GameRequest(ServerCommands::JoinRoom));
    EXPECT_FALSE(loading->isShown);
    remoteLayer->OnServiceDisconnected();
    EXPECT_EQ(Heard(), Names{});
    remoteLayer->Disconnect(true);    // leaves again, from the login screen
    remoteLayer->OnServiceConnected();
    remoteLayer->OnServiceDisconnected();
    EXPECT_EQ(Heard(), Names{"disconnected"});
    line->Sent.clear();
    remoteLayer->Send(GameRequest(ServerCommands::JoinRoom));
    EXPECT_EQ(Heard(), Names{"disconnected"});
    EXPECT_TRUE(line->Sent.empty());
    remoteLayer->OnServiceConnected();
    remoteLayer->Disconnect(false);
    remoteLayer->OnServiceDisconnected();
    EXPECT_EQ(Heard(), Names{"disconnected"});
}

TEST_F(RemoteLayerTest, LocksTheScreenUntilTheAnswer) {
    const auto send = [](int request) {
        return [=](RemoteLayerTest& test) { test.remoteLayer->Send(GameRequest(request)); };
    };
    const auto receive = [](int number, int errorCode = 0) {
        return [=](RemoteLayerTest& test) { test.Receive(number, errorCode); };
    };
    const auto wait = [](double seconds) { return [=](RemoteLayerTest&) { engine::StepFrame(seconds); }; };
    const auto pause = [](RemoteLayerTest& test) { test.remoteLayer->Pause(); };
    const auto resume = [](RemoteLayerTest& test) { test.remoteLayer->Resume(); };
    const auto disconnect = [](RemoteLayerTest& test) { test.remoteLayer->OnServiceDisconnected(); };
    const auto showOther = [](RemoteLayerTest& test) { test.loading->Show(); };
    LoadingHold hold;
    const auto holdToo = [&](RemoteLayerTest& test) { hold = test.loading->Hold(); };
    const struct {
        const char* name;
        std::vector<std::function<void(RemoteLayerTest&)>> steps;
        std::string shown;    // whether the overlay is up after each step
    } cases[] = {
        {"a room", {send(1001), receive(1001), receive(1005)}, "110"},
        {"quick play, and a new table", {send(1022), receive(2000)}, "10"},
        {"no answer", {send(2001), wait(9.9), wait(0.2)}, "110"},
        {"one at a time", {send(1002), send(2001), receive(2001), receive(1002)}, "1110"},
        {"a move", {send(4008)}, "0"},
        {"a refused room", {send(1001), receive(1001, 3)}, "10"},
        {"a refused table", {send(2000), receive(2000, 4)}, "10"},
        {"a pause", {send(1002), pause, receive(1002), resume}, "1110"},
        {"the line is lost", {send(1002), disconnect}, "10"},
        {"somebody else's later", {send(1002), receive(1002), showOther, wait(11)}, "1011"},
        {"somebody else waits, until the line is lost", {send(1002), holdToo, receive(1002), disconnect}, "1110"},
        {"the next lock has its own time", {send(1002), wait(9), receive(1002), send(1001), wait(2)}, "11011"},
    };
    for (const auto& [name, steps, shown] : cases) {
        remoteLayer->OnServiceConnected();
        std::string seen;
        for (const auto& step : steps) {
            step(*this);
            seen += loading->isShown ? '1' : '0';
        }
        EXPECT_EQ(seen, shown) << name;
        remoteLayer->OnServiceDisconnected();
        hold = nullptr;
    }
}

}    // namespace
