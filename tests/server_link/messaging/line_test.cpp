// The whole way from a socket to the models, and what can go wrong on it. The servers are real ones on this machine.
#include "core_runtime/dispatch/MainThreadDispatcher.h"
#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"
#include "server_link/messaging/RemoteLayer.h"
#include "server_link/messaging/ResponseFactory.h"
#include "server_link/messaging/SocketService.h"
#include "server_link/requests/GameRequest.h"
#include "server_link/responses/PingResponse.h"
#include "server_link/responses/ResponseCommandFor.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/events/TweenTimingManager.h"
#include "shell/locator/ServiceLocator.h"
#include "shell/utils/Constants.h"
#include "tests/support/deaf_server.h"
#include "tests/support/failure.h"
#include "tests/support/fakes/log_lines.h"
#include "tests/support/peer.h"
#include "tests/support/wait.h"

using namespace Tessaro;

namespace {

using Happened = std::vector<std::string>;

struct NoteResponse : IResponse {
    std::string Text;
    void Describe(engine::JsonFields& f) {
        IResponse::Describe(f);
        f("text", Text);
    }
};

struct NoteResponseCommand : ResponseCommandFor<NoteResponse, Happened> {
    void ExecuteCommand(const NoteResponse& response) override {
        Get<Happened>().push_back(response.Text);
        if (response.Text == "throw") throw std::runtime_error("a model is in trouble");
    }
};

std::string Note(const std::string& text) { return R"({"command":1,"text":")" + text + "\"}"; }

constexpr char HungUp[] = "Error: [TcpSocketHandler]::ReceiveCallback bytes received < 1. Disconnecting";

struct Application : IApplicationEventHandler {
    float RealTimeSinceStartup() const override { return 0; }
    engine::Subscription OnDeepLinkActivated(std::function<void(const std::string&)>) override { return {}; }
    void Quit() override {}
};

// A game server that the test speaks for. It may say something to whoever connects.
class Server {
public:
    explicit Server(std::string greeting = "") : _greeting(std::move(greeting)) {}
    int Port() const { return _peer.Port(); }
    void Write(std::string_view bytes) {
        if (!tests::WaitUntil([this] { return _wasReached.load(); })) tests::GiveUp("nobody has connected");
        std::lock_guard lock(_writing);
        if (_connection) _connection->Write(bytes);
    }
    void Send(const std::string& message) { Write(Frame(message)); }
    Happened Heard() const {
        std::lock_guard lock(_mutex);
        return _heard;
    }
    static std::string Frame(const std::string& message) {
        return engine::ToText(EncryptedParser(64, Constants::EncryptionKey()).EncodeData(message));
    }

private:
    void Serve(tests::PeerConnection& connection) {
        WriteTo(&connection);
        _wasReached = true;
        connection.Write(_greeting);
        Listen(connection);
        WriteTo(nullptr);    // the connection ends with this call: nobody may write any more
    }
    void WriteTo(tests::PeerConnection* connection) {
        std::lock_guard lock(_writing);
        _connection = connection;
    }
    void Listen(tests::PeerConnection& connection) {
        EncryptedParser parser(64, Constants::EncryptionKey());
        for (std::string bytes; !(bytes = connection.Read()).empty();) {
            std::lock_guard lock(_mutex);
            for (auto& message : parser.ParseData(engine::ToBytes(bytes))) _heard.push_back(std::move(message));
            if (std::ranges::count(_heard, R"({"command":2})")) return;    // it was asked to hang up
        }
    }

    const std::string _greeting;
    mutable std::mutex _mutex;
    Happened _heard;
    std::atomic<bool> _wasReached = false;
    std::mutex _writing;
    tests::PeerConnection* _connection = nullptr;
    tests::Peer _peer{[this](auto& connection) { Serve(connection); }};
};

class Line : public testing::Test {
public:
    Line() { locator.Add<Happened>(happened); }
    ~Line() override {
        engine::scenes.Clear();
        engine::clock.Release();
        Logger::SetLogger(nullptr);
    }

    void Connect(std::vector<int> ports) { remoteLayer->Connect({"", {"127.0.0.1"}, std::move(ports)}); }
    void ConnectTo(const Server& server) {
        Connect({server.Port()});
        Await({"connected"});
    }
    // Time stands still while sockets do their work. What doesn't come ends the test.
    void Until(const std::function<bool()>& done) {
        if (!tests::WaitUntil(done, [] { engine::StepFrame(0); }))
            tests::GiveUp("waited in vain; what happened: " + testing::PrintToString(*happened));
    }
    void Await(const Happened& expected) {
        Until([&] { return happened->size() >= expected.size(); });
        EXPECT_EQ(*happened, expected);
    }
    void Pass(int seconds) {
        for (int i = 0; i < 2 * seconds; ++i) engine::StepFrame(0.5);
    }
    int CountLines(const std::string& line) const { return static_cast<int>(std::ranges::count(log->lines, line)); }

    struct Clock {
        Clock() { engine::clock.TakeInHand(); }
    } clock;
    const std::shared_ptr<fakes::LogLines> log = fakes::LogLines::Listen();
    const std::shared_ptr<Happened> happened = std::make_shared<Happened>();
    Meridane::ServiceLocating::DictionaryServiceLocator<int> services;
    Meridane::ServiceLocating::ContextBoundServiceLocator<int> locator{0, services};
    const std::shared_ptr<Vantor::Core::Util::MainThreadDispatcher> dispatcher =
        std::make_shared<Vantor::Core::Util::MainThreadDispatcher>();
    Application application;
    const std::shared_ptr<SocketService> socketService = std::make_shared<SocketService>(
        std::make_unique<TessaroTransportClient>(*dispatcher, TransportSettings(), Ping::PingRequest,
                                                 /*sumoLogicService=*/nullptr),
        application);
    const std::shared_ptr<RemoteLayer> remoteLayer = std::make_shared<RemoteLayer>(
        socketService, std::make_shared<TweenTimingManager>(), /*networkUILocker=*/nullptr);
    const ResponseCommandMap notes{{1, MakeResponseCommand<NoteResponseCommand>}};
    CommonResponseFactory common{locator, socketService};
    ResponseFactory factory{locator, socketService, notes};
    IRemoteLayer::ConnectionStateSubscription subscription =
        (socketService->SetRemoteLayerListener(remoteLayer),
         remoteLayer->RegisterForConnectionState({.Connected = [this] { happened->push_back("connected"); },
                                                  .Disconnected = [this] { happened->push_back("disconnected"); },
                                                  .ConnectionFailed = [this] { happened->push_back("failed"); },
                                                  .SlowConnection = [this] { happened->push_back("slow"); }}));
};

TEST_F(Line, BringsEveryMessageThatCameWhole) {
    const std::string a = Server::Frame(Note("a")), b = Server::Frame(Note("b"));
    const std::string half = Server::Frame(R"({"command":1,"text":"hal)"), thrown = Server::Frame(Note("throw"));
    const std::string nothing(3, '\0'), broken = std::string("bro$ken") + '\0';
    const struct {
        std::vector<std::string> writes;
        Happened expected;
    } cases[] = {
        {{a + b}, {"a", "b"}},          {{a.substr(0, 9), a.substr(9) + b.substr(0, 1), b.substr(1)}, {"a", "b"}},
        {{a + broken + b}, {"a", "b"}}, {{a + half + b}, {"a", "b"}},
        {{thrown + b}, {"throw", "b"}}, {{nothing + a + nothing, b}, {"a", "b"}},
    };
    Server server;
    ConnectTo(server);
    for (const auto& [writes, expected] : cases) {
        happened->clear();
        for (const std::string& bytes : writes) server.Write(bytes);
        Await(expected);
    }
    happened->clear();
    for (const char byte : a + b) server.Write({&byte, 1});
    Await({"a", "b"});
}

TEST_F(Line, EndsAtAFrameWithoutEnd) {
    Server server(std::string(9 << 20, 'A'));
    Connect({server.Port()});
    Await({"connected", "disconnected"});
}

TEST_F(Line, PingsAQuietServerAndLeavesASilentOne) {
    Server server;
    ConnectTo(server);
    Pass(3);
    Until([&] { return server.Heard() == Happened{Ping::PingRequest}; });
    bool isAnswered = false;
    const auto onAnswer =
        remoteLayer->RegisterForResponse<PingResponse>([&](const PingResponse&) { isAnswered = true; });
    server.Send(R"({"command":3010,"error_code":0})");
    Until([&] { return isAnswered; });
    EXPECT_EQ(remoteLayer->AnswerTime(), 0);
    engine::clock.SetUtcNow(engine::DateTime(2030, 1, 1));    // somebody sets the date
    Pass(7);
    EXPECT_EQ(*happened, Happened{"connected"});
    EXPECT_NEAR(remoteLayer->AnswerTime(), 4, 0.01) << "and it isn't over";
    Pass(2);
    EXPECT_EQ(*happened, (Happened{"connected", "disconnected"}));
    EXPECT_EQ(CountLines("Info: [TessaroTransportClient]::CheckMonitorTime The game server has been silent for 9 s. "
                         "Disconnecting"),
              1);
    Pass(20);    // no ping's time-out comes after that
    EXPECT_EQ(*happened, (Happened{"connected", "disconnected"}));
}

TEST_F(Line, NoticesAServerThatHangsUp) {
    Server server;
    ConnectTo(server);
    remoteLayer->Send(GameRequest(2));
    Until([&] { return CountLines(HungUp) == 1; });
    remoteLayer->Send(GameRequest(3));    // lost
    Pass(9);
    EXPECT_EQ(*happened, (Happened{"connected", "disconnected"}));
    happened->clear();
    ConnectTo(server);
}

TEST_F(Line, TellsOfAnAnswerThatComesLate) {
    Server server;
    ConnectTo(server);
    Pass(3);    // a ping
    for (const int time : {3, 5, 7}) {
        server.Send(Note("still here"));
        Until([&] { return happened->size() == static_cast<std::size_t>(time + 1) / 2; });
        Pass(time == 7 ? 1 : 2);
    }
    Await({"connected", "still here", "still here", "still here", "slow"});
    const std::string answer = R"({"command":3010,"error_code":0})";
    server.Send(answer);
    Await({"connected", "still here", "still here", "still here", "slow", "slow"});

    happened->clear();
    Pass(3 + 3 + 2);    // two pings: the delay counts from the latest
    server.Send(answer);
    server.Send(answer);
    server.Send(Note("well again"));
    Await({"well again"});
}

TEST_F(Line, GoesOnToTheNextServer) {
    const tests::DeafServer deaf;
    Server server;
    Connect({tests::FreePort(), deaf.Port(), server.Port()});
    Until([&] { return CountLines("Info: Connecting to Socket...") == 2; });
    Connect({server.Port()});    // changes nothing
    Pass(8);
    EXPECT_EQ(CountLines("Info: Connecting to Socket..."), 2);
    Pass(1);
    Await({"connected"});
    EXPECT_EQ(CountLines("Info: Connecting to Socket..."), 3);
}

// One that hangs may still take lines. The backend names the servers anew for each sign-in.
TEST_F(Line, TriesASilentServerLastForAWhile) {
    const auto answer = Server::Frame(R"({"command":3010})");
    Server silent(answer), other(Server::Frame(Note("hello")));
    bool isPingAnswered = false;
    const auto onAnswer =
        remoteLayer->RegisterForResponse<PingResponse>([&](const PingResponse&) { isPingAnswered = true; });
    const int hangs = silent.Port(), well = other.Port(), refuses = tests::FreePort();
    const struct {
        std::vector<int> ports;
        bool isSilent;
        int pause = 0;
    } signIns[] = {{{refuses, hangs, well}, true},
                   {{refuses, hangs, well}, false},
                   {{hangs, well}, false},
                   {{well, hangs}, false},
                   {{hangs}, true},
                   {{hangs, well}, true, 600}};
    for (const auto& [ports, isSilent, pause] : signIns) {
        Pass(pause);
        happened->clear();
        isPingAnswered = false;
        Connect(ports);
        Until([&] { return isPingAnswered || happened->size() == 2; });
        EXPECT_EQ(isPingAnswered, isSilent) << testing::PrintToString(ports);
        remoteLayer->Disconnect(true);
    }
}

TEST_F(Line, SaysThatNoServerIsThere) {
    const struct {
        std::vector<int> ports;
        int attempts;
    } cases[] = {{{tests::FreePort(), tests::FreePort()}, 5}, {{}, 1}};
    for (const auto& [ports, attempts] : cases) {
        happened->clear();
        log->lines.clear();
        const auto task = socketService->Connect({"", {"127.0.0.1"}, ports});
        EXPECT_TRUE(happened->empty());
        Await({"failed"});
        EXPECT_TRUE(task.IsCompleted() && !task.Result());
        EXPECT_EQ(CountLines("Info: Connecting to Socket..."), attempts);
    }
    Server server;
    happened->clear();
    ConnectTo(server);
}

TEST_F(Line, WatchesAnAttemptThroughAPause) {
    const tests::DeafServer deaf;
    Server server;
    Connect({deaf.Port(), server.Port()});
    application.ApplicationPause.Raise(true);
    Pass(20);
    EXPECT_EQ(CountLines("Info: Connecting to Socket..."), 1);
    remoteLayer->ForceReconnect();
    application.ApplicationPause.Raise(false);
    Pass(1);
    Await({"connected"});
    Pass(2);
    EXPECT_EQ(*happened, Happened{"connected"});
}

// A minimised window's frames go on, and so do its pings. A phone that sleeps has none.
TEST_F(Line, KnowsAfterAPauseWhetherItLives) {
    const struct {
        const char* name;
        std::function<void(Line&, Server&)> pass;
        double lasts;    // how long the connection lasts after the return, if the server is silent
        bool isTold = true;
    } cases[] = {
        {"asleep", [](Line&, Server&) { engine::clock.Advance(60); }, 9},
        {"a laptop whose lid was closed", [](Line&, Server&) { engine::clock.Advance(60); }, 9, /*isTold=*/false},
        {"minimised, and heard of the server",
         [](Line& line, Server& server) {
             line.Pass(20);
             server.Send(Note("news"));
             line.Until([&] { return line.happened->back() == "news"; });
             line.Pass(4);
         },
         6},
        {"minimised, and the server didn't answer",
         [](Line& line, Server& server) {
             line.Pass(10);
             line.Until([&] { return server.Heard() == Happened(3, Ping::PingRequest); });
         },
         0},
        {"minimised, and the server hung up",
         [](Line& line, Server&) {
             line.remoteLayer->Send(GameRequest(2));
             line.Until([&] { return line.CountLines(HungUp) == 1; });
         },
         0},
    };
    for (const auto& [name, pass, lasts, isTold] : cases) {
        SCOPED_TRACE(name);
        happened->clear();
        Server server;
        ConnectTo(server);
        if (isTold) application.ApplicationPause.Raise(true);
        pass(*this, server);
        EXPECT_NE(happened->back(), "disconnected");
        if (isTold) application.ApplicationPause.Raise(false);
        if (lasts > 0) Until([&] { return !server.Heard().empty(); });    // it is asked at once
        double lasted = 0;
        for (engine::StepFrame(0); happened->back() != "disconnected" && lasted < 20; lasted += 0.5)
            engine::StepFrame(0.5);
        EXPECT_EQ(lasted, lasts);
    }
}

TEST_F(Line, NoticesAtOnceThatTheServerHungUpBehindAClosedLid) {
    Server server;
    ConnectTo(server);
    engine::StepFrame(5);
    Until([&] { return server.Heard() == Happened{Ping::PingRequest}; });    // also where each frame takes so long
    remoteLayer->Send(GameRequest(2));
    engine::clock.Advance(60);
    Until([&] { return CountLines(HungUp) == 1; });
    engine::StepFrame(0);
    EXPECT_EQ(happened->back(), "disconnected");
}

TEST_F(Line, LogsEachMessageButAnsweredPings) {
    const std::string much(5000, 'x'), note = Note(much);
    Server server;
    ConnectTo(server);
    server.Send(R"({"command":1005,"tables":")" + much + "\"}");
    server.Send(R"({"command":3010})");
    server.Send(R"({"command":4711})");
    server.Send(note);
    Await({"connected", much});
    EXPECT_EQ(CountLines(R"(Info: <<< {"command":3010})"), 0);
    EXPECT_EQ(CountLines("Info: Nobody reads message 3010 here"), 0);
    EXPECT_EQ(CountLines("Info: Nobody reads message 4711 here"), 1);
    EXPECT_EQ(CountLines("Info: <<< " + note), 1);
    EXPECT_EQ(std::ranges::count_if(log->lines,
                                    [](const std::string& line) {
                                        return line.starts_with(R"(Info: <<< {"command":1005,"tables":"xxx)") &&
                                               line.size() < 300;
                                    }),
              1);
}

TEST_F(Line, KeepsTheSecretOutOfTheLog) {
    Server server;
    ConnectTo(server);
    remoteLayer->Send(GameRequest::Builder(1000).AddParameter("secret", "a\"b").AddParameter("uid", 7).Build());
    EXPECT_EQ(log->lines.back(), R"(Info: >>> {"command":1000,"secret":"***","uid":7})");
    Until([&] { return server.Heard() == Happened{R"({"command":1000,"secret":"a\"b","uid":7})"}; });
}

}    // namespace
