#pragma once
#include <cstdint>
#include <memory>
#include <set>
#include <string>

#include "standin/ads/native_objects.h"
#include "standin/ads/practice_screen.h"

namespace standin {

// What the offer wall does wrong. It may be changed at any time.
struct OfferWallScript {
    enum class Connection { Succeeds, Fails, NeverAnswers };
    Connection connection = Connection::Succeeds;
    bool refusesUserId = false;
    bool hasContent = true;    // without it a request isn't answered before SendLateContent
};

// The phone's offer wall on the native bridge, for as long as this object lives: a list of practice offers, each done
// with one press. Its notifications arrive in the next frame.
class OfferWall {
public:
    struct Reward {
        std::string userId;
        std::int64_t chips = 0, diamonds = 0;
    };

    explicit OfferWall(OfferWallScript script = {});

    OfferWallScript script;
    engine::Event<const Reward&> Earned;    // subscribe TellBackend to it
    engine::Event<const std::string&>& Called() { return _native.Called; }
    void Disconnect() { _isConnected = false; }
    void SendLateContent();

private:
    template <class... Arguments> void Notify(const char* notification, const Arguments&... arguments) const {
        if (_listener) engine::CallLater(_listener, notification, arguments...);
    }
    void Connect();
    void SetUserId(const std::string& userId);
    engine::NativeLink CreatePlacement(const std::string& name);
    void RequestContent(const std::string& name);
    void ShowContent(const std::string& name);
    void OfferRow(const std::string& name, const std::string& row, const Reward& reward);

    bool _isConnected = false;
    std::string _userId;
    engine::NativeLink _listener;
    std::map<std::string, engine::NativeLink> _placements;      // by name
    std::set<std::string> _readyPlacements, _latePlacements;    // names
    std::set<std::string> _doneOffers;                          // player, placement and row
    std::unique_ptr<PracticeScreen> _screen;
    NativeObjects _native;
};

// Reports a reward to the backend by HTTP, as the offer wall's own server does.
void TellBackend(const OfferWall::Reward& reward);

}    // namespace standin
