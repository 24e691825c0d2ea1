#pragma once
#include <memory>
#include <optional>

#include "standin/world.h"
#include "tests/standin/world/person.h"
#include "tests/support/scene_fixture.h"

namespace tests {

// A world, and people in it who speak its protocols by hand.
class WorldTest : public SceneTest {
protected:
    using Form = std::map<std::string, std::string>;
    struct Player {
        std::int64_t id = 0;
        std::string device, hash, token;
        Json login;
    };

    void Open(standin::WorldOptions options = standin::WorldOptions::Calm()) { world.emplace(std::move(options)); }
    Player LogIn(const std::string& device = "phone");
    std::unique_ptr<Person> Connect(const Player& player);    // signed in

    // The answer's JSON, or its status when that isn't 200.
    Json Get(const Player& player, const std::string& path, const Form& query = {});
    Json Post(const Player& player, const std::string& path, const Form& form);
    static std::string Signed(const std::string& before, const char* salt, const std::string& after = "");

    std::optional<standin::World> world;

private:
    Json Call(const Player& player, const std::string& method, const std::string& path, const Form& values);
};

}    // namespace tests
