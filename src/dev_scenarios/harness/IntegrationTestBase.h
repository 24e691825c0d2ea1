#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "dev_scenarios/harness/IntegrationTestContainer.h"
#include "dev_scenarios/harness/Scenario.h"
#include "engine/json/json.h"
#include "engine/scene/scenes.h"
#include "web_api/events/BackendEvent.h"

namespace dev_scenarios {
class QuickGame;
}

namespace Tessaro::Test::PlayMode {

struct MockUser {    // all that a mock login takes over
    std::string UserId = "-1", Username = "Test User";
    std::int64_t Chips = 5000, Diamonds = 50;
    int Level = 10;
};

// Base of scenarios in the whole client. They sign in without a server, and then send the game server's messages
// themselves; the stand-in backend runs, but offers no bonuses.
class IntegrationTestBase : public dev_scenarios::Scenario {
public:
    IntegrationTestBase();
    ~IntegrationTestBase() override;
    void OneTimeSetUp() override;
    void SetUp() override;

protected:
    virtual bool LoadSceneOneTime() const = 0;    // true: one client for all scenarios, else one each

    IntegrationTestContainer& Container() const;    // throws without one
    IServiceLocator& ServiceLocator() const { return *Container().ServiceLocator; }
    template <class T> std::shared_ptr<T> Get() const { return ServiceLocator().Require<T>(); }
    const ContextLink& CurrentContext() const { return Container().Context; }
    template <class T> static T* FindView() { return engine::scenes.First<T>(); }    // a shown one
    static engine::PointerClickHandler* GetClickableFromView(const engine::Component& view, std::string_view path);

    void AcceptTerms();    // which cover a newcomer's login screen
    void MockLogin(const MockUser& user = {});
    void FacebookLogin();
    void ChangeContext(ContextInitializerType context);

    // When these return, the models have changed and their events have run.
    void ReceiveMockGameResponse(const std::string& responseJson);
    template <class Response> void ReceiveMockGameRecord(const Response& response) {
        ReceiveMockGameResponse(engine::WriteJson(response));
    }
    template <class Answer> static void ReceiveMockWebResponse(BackendEvent<Answer>& webEvent, std::string_view json) {
        webEvent.Deliver(engine::ReadJson<std::optional<Answer>>(json));
    }

private:
    standin::World* World() override;
    void LoadMainScene();
    void EndClient();
    void WaitForContext(ContextInitializerType context);

    std::unique_ptr<dev_scenarios::QuickGame> _game;
    engine::Ref<IntegrationTestContainer> _integrationTestContainer;
};

}    // namespace Tessaro::Test::PlayMode
