#pragma once
#include <nlohmann/json.hpp>

#include "engine/assets/deployment.h"
#include "sdk_services/common/ServiceClient.h"
#include "sdk_services/compliance/OrvikDependencyServicesCompliance.h"
#include "sdk_services/varo/OrvikDependencyServicesVaro.h"
#include "standin/kit_backend/kit_backend.h"
#include "tests/sdk_services/reports.h"
#include "tests/support/scene_fixture.h"
#include "tests/support/wait.h"

using namespace Vantor::Orvik::Services;
using namespace Vantor::Orvik::Services::Common;
using standin::WebFault;
using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::Not, testing::SizeIs;

namespace tests {

// Points a value of the deployment at a test's own server for as long as it lives.
class DeployedAddress {
public:
    DeployedAddress(std::string name, std::string address)
        : _name(std::move(name)), _before(engine::DeploymentValue(_name)) {
        engine::SetDeploymentValue(_name, std::move(address));
    }
    ~DeployedAddress() { engine::SetDeploymentValue(_name, _before); }

private:
    // The order matters, since _before is read by means of _name.
    const std::string _name, _before;
};

// The kit's container on the main thread, against the stand-in backend.
struct KitTest : SceneTest {
    static constexpr std::int64_t Player = 9'007'199'254'740'993;    // no double holds it

    KitTest() { Build(); }

    void Build(const std::function<void(Vantor::Core::Orvik::Builder&)>& addMore = {}) {
        // The old container is let go before the new one is made, so that the two don't work side
        // by side.
        kit.reset();
        Vantor::Core::Orvik::Builder builder({.AppId = backend.AppId(), .AppVersion = "1.0"});
        builder.Register<Varo::OrvikDependencyServicesVaro>();
        builder.Register<Compliance::OrvikDependencyServicesCompliance>();
        builder.Register<Vantor::Core::Util::OrvikDependencyCoreUtilPlatform>();
        builder.Register<Vantor::Core::Net::OrvikDependencyCoreNetPlatform>();
        if (addMore) addMore(builder);
        kit = builder.Build(true);
        client = kit->Get<ServiceClientBase>();
    }

    std::shared_ptr<ServiceSession> SignIn() {
        const auto session = std::make_shared<ServiceSession>("", Kesh(Player), Snid::Meridane, Snuid("77"));
        session->SetToken(backend.OpenSession(Player), engine::DateTime::Max());
        session->SetPlayerId(Pid(Player));
        // The session has to be complete by now, because setting it can send waiting calls at
        // once.
        client->SetSession(session);
        return session;
    }

    // Waits while no time passes.
    void Until(const std::function<bool()>& isSo) {
        if (!tests::WaitUntil(isSo, [this] { Step(0); })) GiveUp("waited in vain");
    }
    template <class T> T Await(const engine::Task<T>& task) {
        Until([&] { return task.IsDone(); });
        // A failed task throws here, which tests that expect an error rely on.
        return task.Result();
    }

    // With no request yet the index wraps round and at() throws.
    standin::WebRequest LastRequest() { return backend.Web().Requests().at(backend.Web().Requests().size() - 1); }
    nlohmann::json LastBody() { return nlohmann::json::parse(LastRequest().body); }
    void AnswerWith(const std::string& body) { backend.Web().Fail("*", WebFault::Body(body)); }
    void RefuseWith(int status, const std::string& category, const std::string& message = "") {
        // The body names no error, so the client can learn it only from the headers.
        standin::WebAnswer answer{.status = status, .body = "{}"};
        answer.headers = {{"Error-Category", category}, {"Error-Message", message}};
        backend.Web().Fail("*", WebFault::Answering(answer));
    }

    KitReports reports;
    standin::KitBackend backend;
    // Needs the running backend above it and is in place before the constructor calls Build().
    // Being declared before kit, it is put back only after the container is gone.
    const DeployedAddress address{"ServicesBaseUrl", backend.Address()};
    std::shared_ptr<Vantor::Core::Orvik> kit;
    std::shared_ptr<ServiceClientBase> client;
};

}    // namespace tests
