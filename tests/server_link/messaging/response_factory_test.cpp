#include "server_link/messaging/ResponseFactory.h"
#include "server_link/responses/ResponseCommandFor.h"
#include "shell/locator/ServiceLocator.h"
#include "tests/support/fakes/socket_service.h"

using namespace Tessaro;

namespace {

struct Pot {
    std::int64_t Chips = 1000;
    int Unreadable = 0;
};

struct PotResponse : IResponse {
    std::int64_t Chips = 0;
    void Describe(engine::JsonFields& f) {
        IResponse::Describe(f, "resultCode");
        f("chip", Chips);
    }
};

struct PotResponseCommand : ResponseCommandFor<PotResponse, Pot> {
    void ExecuteCommand(const PotResponse& response) override {
        if (response.ErrorCode == Success) Get<Pot>().Chips = response.Chips;
    }
    void ProcessError() override { ++Get<Pot>().Unreadable; }
};

}    // namespace

TEST(ResponseFactory, FindsTheNumberOfAMessage) {
    const struct {
        const char* message;
        int expected;
    } cases[] = {
        {R"({"command":4008,"tile":{"command":0,"tileId":5}})", 4008},
        {R"({"text":"\"command\":7","command":4008})", 4008},
        {R"({"command": 4008,"tile":{"command":7}})", 7},
        {R"({"command": 4008})", 0},
        {R"({"command":1000,"user":{"na)", 1000},
        {R"({"command":2147483648})", 0},
        {R"({"command":-5})", 0},
        {R"({"command)", 0},
        {"", 0},
    };
    for (const auto& [message, expected] : cases)
        EXPECT_EQ(ResponseFactory::GetCommandId(message), expected) << message;
}

TEST(ResponseFactory, AppliesAMessageWholeOrNotAtAll) {
    Meridane::ServiceLocating::DictionaryServiceLocator<int> services;
    Meridane::ServiceLocating::ContextBoundServiceLocator<int> locator(0, services);
    const auto pot = std::make_shared<Pot>();
    locator.Add<Pot>(pot);
    const auto service = std::make_shared<fakes::SocketService>();
    const ResponseCommandMap commands{{1, MakeResponseCommand<PotResponseCommand>},
                                      {2, MakeResponseCommand<PotResponseCommand>}};
    ResponseFactory factory(locator, service, commands);
    EXPECT_EQ(service->Factories.size(), 1u);

    const auto receive = [&](const std::string& message) {
        int commandId;
        std::shared_ptr<IResponseCommand> command;
        return factory.TryGenerateResponseCommand(message, commandId, command) ? command->ExecuteCommand(message)
                                                                               : nullptr;
    };
    const auto response = receive(R"({"command":1,"command_name":"POT","resultCode":0,"chip":7})");
    ASSERT_TRUE(response && response->IsSuccess);
    EXPECT_EQ(response->Command, 1);
    EXPECT_EQ(pot->Chips, 7);
    const auto refused = receive(R"({"command":1,"resultCode":5,"chip":8})");
    EXPECT_TRUE(refused && refused->IsSuccess && refused->ErrorCode == 5);
    EXPECT_FALSE(receive(R"({"command":1,"chip":9,"resul)"));
    EXPECT_FALSE(receive(R"({"command":1,"chip":[9]})"));
    EXPECT_FALSE(receive(R"({"command":3,"chip":9})"));
    EXPECT_EQ(pot->Chips, 7);
    EXPECT_EQ(pot->Unreadable, 2);

    int commandId;
    std::shared_ptr<IResponseCommand> first, again, other;
    factory.TryGenerateResponseCommand(R"({"command":1})", commandId, first);
    factory.TryGenerateResponseCommand(R"({"command":1})", commandId, again);
    factory.TryGenerateResponseCommand(R"({"command":2})", commandId, other);
    EXPECT_EQ(first, again);
    EXPECT_NE(first, other);

    factory.Dispose();
    factory.Dispose();
    EXPECT_TRUE(service->Factories.empty());
}
