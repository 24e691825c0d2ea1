#pragma once
#include <deque>
#include <map>
#include <random>

#include "engine/storage/files.h"
#include "engine/storage/folder_claim.h"
#include "shell/screens/AutoDisplayService.h"
#include "tests/support/client/whole_client_fixture.h"

namespace tests {

// A player who presses, drags and types on all screens of the whole client, while everything around it fails now and
// then. His acts are printed as they happen. A seed repeats them, unless a web answer and a message of the game server
// come in the same frame: those have no order. MONKEYS=300 in the environment runs 300 seeds.
class RestlessFixture : public WholeClientTest, public testing::WithParamInterface<int> {
protected:
    RestlessFixture();

    int Below(std::size_t limit) { return static_cast<int>(_random() % static_cast<unsigned>(limit)); }
    template <class List> const auto& OneOf(const List& choices) {
        return *std::next(std::begin(choices), Below(std::size(choices)));
    }
    template <class T> T OneOf(std::initializer_list<T> choices) { return choices.begin()[Below(choices.size())]; }

    void Tell(const std::string& act);
    std::string LastActs() const;

    // --- the finger
    static bool IsOnTop(const Node& node);
    void PressSomething();
    void Drag();
    void Type();

    // --- the world
    void Pause();
    void ChangeWindow();
    void StartSecondClient();
    void LoseProfile();
    void ReturnProfile();
    void DoMischief();
    void UpsetPhone();
    void MendPeers();
    void MendWorld();    // ends all faults and bans, but changes no balance

    Tessaro::AutoDisplayService& Turns() const {
        return dynamic_cast<Tessaro::AutoDisplayService&>(*Get<Tessaro::IAutoDisplayViewService>());
    }
    void Pass(double seconds, double longFrame = 0.1);
    bool TryToGoOn(bool toTable, double longestWay);    // or home
    void GoOn(bool toTable);                            // throws when there is no way

    void SetUp() override;
    void TearDown() override;

    std::string ExperimentsFile() const;

private:
    std::map<std::string, std::vector<const Node*>> Pressable() const;
    void PressAgain(engine::Vec2 place);
    engine::Vec2 AnyPlace();

    const engine::Subscription _onConsole;
    const std::string _profile = engine::files::DataDirectory(), _away = folder / "away";
    engine::FolderClaim _claim;
    std::map<std::string, int> _presses;
    std::deque<std::string> _acts;    // the last ones
    std::mt19937 _random{static_cast<unsigned>(GetParam())};
};

}    // namespace tests
