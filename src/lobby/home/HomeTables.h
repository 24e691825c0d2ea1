#pragma once
#include <memory>

#include "lobby/home/HomeShortages.h"
#include "web_api/events/social/JoinRoomEvent.h"

namespace Tessaro {

class ActiveGameModel;
class CurrentRoomModel;
struct IOptimizationService;
struct IPromotionPopupManager;
class IRemoteLayer;
struct ITransitionManager;
class RoomModelList;

// Leads from the home screen into a room or to a table, and tells the player why the server refuses. It also handles
// the answers to such requests of the lobby and the tournament.
class HomeTables {
public:
    explicit HomeTables(HomeScreen& screen);

    void PlayNow();
    void EnterRoom();
    void CreateTable();
    void TellWhyKicked();    // once, when the server sent the player away from the last table

private:
    enum class Awaited { Nothing, Lobby, TableCreation };    // what opens with the room's first list of tables

    void JoinFirstRoom(Awaited next, const char* logLine);
    void OnRoomJoined(int errorCode);
    void OnTablesListed();
    void OnTableJoined();
    void OnTableRefused(int errorCode);
    void TellThatInviterHasGoneOn();
    void OnTableCreated(int errorCode);
    bool IsSourceTheRoom() const;

    HomeScreen& _screen;
    const HomeShortages _shortages;
    const std::shared_ptr<RoomModelList> _rooms;
    const std::shared_ptr<CurrentRoomModel> _room;
    const std::shared_ptr<ActiveGameModel> _game;
    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<ITransitionManager> _transitionManager;
    const std::shared_ptr<IOptimizationService> _experiments;
    const std::shared_ptr<IPromotionPopupManager> _promotions;    // may be null
    JoinRoomEvent _joinRoomEvent;
    Awaited _awaited = Awaited::Nothing;
};

}    // namespace Tessaro
