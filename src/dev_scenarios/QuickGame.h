#pragma once
#include <fstream>
#include <optional>

#include "dev_scenarios/Observer.h"
#include "dev_scenarios/ScriptedPlayer.h"
#include "dev_scenarios/TableWatcher.h"
#include "standin/ads/ads_sdk.h"
#include "standin/ads/offer_wall.h"
#include "standin/social/facebook_sdk.h"
#include "standin/store/google_play.h"
#include "standin/world.h"

namespace dev_scenarios {

enum class Wish { None, Play, Watch };    // once the player has signed in

struct QuickGameOptions {
    static standin::WorldOptions OneCalmRoom();

    standin::WorldOptions world = OneCalmRoom();
    bool hasOwnWorld = true;    // else the client goes where the deployment leads
    bool signsIn = true;        // else it stays on the login screen
    bool hasAds = true;         // the phone has the SDKs of the ads and the offer wall
    Wish wish = Wish::Play;
    std::string language;     // empty: unchanged
    std::string stateFile;    // gets a line with the table after each message but pings
    std::function<void(Tessaro::MasterServiceLocator&)> registerFirst;    // services in place of the client's own
};

// The whole client, with stand-ins for the phone's services and, by default, for the servers.
class QuickGame {
public:
    explicit QuickGame(const QuickGameOptions& options);    // starts the client
    void Start();         // another client in the same world, once the last one has ended
    static void End();    // of the client that runs; its world stays

    standin::World& World() { return _world.value(); }
    standin::GameServer* OwnServer() { return _world ? &_world->Game() : nullptr; }
    standin::FacebookSdk::State& Facebook() { return _facebookSdk.Phone(); }
    standin::GooglePlay& Store() { return _store; }    // asks the developer on a purchase sheet, unless it has a script
    standin::AdsSdk& Ads() { return _ads.value(); }
    standin::OfferWall& OfferWall() { return _offerWall.value(); }
    Observer& Client() const { return *_client; }
    template <class T> std::shared_ptr<T> Get() const { return _client->Get<T>(); }

    // Lets time pass: simulated after clock.TakeInHand(), else real time.
    void Step(double seconds);

    // These press buttons with the pointer, and throw with the reason when they get stuck.
    void SignIn();         // until the menu begins to open; with Wish::Play, until a table is requested
    void ClosePopups();    // until the menu is at rest, and nothing covers it
    void PlayNow();        // past the menu's popups, until a table is requested

    // A scripted player plays so many games, and reconnects when the connection is lost. Returns a line for each game.
    // Throws when the login fails, no table is found or a game doesn't end.
    std::vector<std::string> Play(int games, const std::function<void()>& afterFrame = {});

private:
    class WatchedLogins;

    void StepUntil(const std::function<bool()>& isThere, const char* failure);
    void WriteState();

    const QuickGameOptions _options;
    std::optional<standin::World> _world;
    standin::FacebookSdk _facebookSdk;
    standin::GooglePlay _store{standin::GooglePlay::FileOfProfile()};
    std::optional<standin::AdsSdk> _ads;
    std::optional<standin::OfferWall> _offerWall;
    std::shared_ptr<WatchedLogins> _logins;
    engine::Ref<Observer> _client;
    std::optional<TableWatcher> _watcher;
    std::ofstream _states;
    engine::Subscription _onMessage, _onOfferEarned;
};

}    // namespace dev_scenarios
