/*
 * Gives the tests players who log in over the web and then sign in at the game's port. LogIn posts
 * a signed form and keeps what Connect and later web calls need: id, hash, token and the ports.
 * Get and Post both go through Call, which uses the world's backend, so Open has to come first.
 */
#include "tests/standin/world/world_fixture.h"

#include "engine/assets/deployment.h"
#include "engine/base/web_text.h"
#include "engine/net/http.h"
#include "standin/wire/digests.h"

namespace tests {

// The salt is given by its name among the deployment values, not as the salt itself.
std::string WorldTest::Signed(const std::string& before, const char* salt, const std::string& after) {
    return standin::Md5Hex(before + engine::DeploymentValue(salt) + after);
}

WorldTest::Player WorldTest::LogIn(const std::string& device) {
    const Json login = Post({}, "mobile_login.php",
                            {{"device_id", device}, {"hash", Signed(device, "LoginSalt")}, {"login_type", "guest"}});
    // A refused login comes back as a bare status number, on which at() throws, so the test stops
    // here instead of going on with an empty player.
    return {login.at("user").at("uid"), device, login.at("hash"), login.at("web_token"), login};
}

std::unique_ptr<Person> WorldTest::Connect(const Player& player) {
    auto person = std::make_unique<Person>(player.login.at("servers").at("ports").at(0), player.id);
    EXPECT_EQ(person->SignIn(player.hash, player.device)["error_code"], 0);
    return person;
}

Json WorldTest::Get(const Player& player, const std::string& path, const Form& query) {
    return Call(player, "GET", path, query);
}

Json WorldTest::Post(const Player& player, const std::string& path, const Form& form) {
    return Call(player, "POST", path, form);
}

Json WorldTest::Call(const Player& player, const std::string& method, const std::string& path, const Form& values) {
    const std::vector<std::pair<std::string, std::string>> fields(values.begin(), values.end());
    // A GET carries its values in the address. A POST sends them as a form and leaves nothing
    // behind the question mark.
    const std::string query = method == "GET" ? engine::EncodeForm(fields) : "";
    engine::HttpRequest request(method, world->Backend().Address() + "/" + path + "?" + query);
    request.AllowPlainHttp();
    request.SetHeader("token", player.token);
    if (method == "POST") request.SetForm(fields);
    const auto sending = request.Send();
    // The request is answered only while the world runs, so status and text may be read after this
    // and not before.
    world->Settle();
    EXPECT_TRUE(sending.IsDone());
    return request.Status() == 200 ? Json::parse(request.Text()) : Json(request.Status());
}

}    // namespace tests
