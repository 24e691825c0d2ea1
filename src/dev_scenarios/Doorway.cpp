/*
 * Shows a small menu view with the choices to play or to watch, and turns a choice into server
 * requests. A wish starts in Ask, from a button or after a transition to the menu, and the answers
 * arrive as model events. Joining a table ends in EnterTable, which switches to the Game context;
 * problems are told in the view's message. The field _wish carries a pending wish from one event
 * to the next.
 */
#include "dev_scenarios/Doorway.h"

#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/ui/text.h"
#include "lobby/models/RoomModel.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/ui/UiButton.h"
#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"

namespace dev_scenarios {

using namespace Tessaro;

class Doorway : public engine::Component {
public:
    // Only wraps the master locator; the services are first asked for in OnStart, because they
    // needn't exist yet when the doorway is made.
    Doorway(MasterServiceLocator& masterLocator, Wish first)
        : _locator(std::make_shared<ContextServiceLocator>(ContextInitializerType::Master, masterLocator))
        , _wish(first) {}

    void OnStart() override {    // when all services are there
        _remoteLayer = _locator->Require<IRemoteLayer>();
        _requests = _locator->Require<IRequestService>();
        _transitionManager = _locator->Require<ITransitionManager>();
        _user = _locator->Require<UserModel>();
        _game = _locator->Require<ActiveGameModel>();
        _room = _locator->Require<CurrentRoomModel>();

        _view = engine::LoadView("Doorway", engine::scenes.Find("MainScene/Bottom"));
        // Hidden until a context change finds the user in the menu.
        _view->SetActive(false);
        Offer("Frame/Places/Play", Wish::Play);
        Offer("Frame/Places/Watch", Wish::Watch);
        _subscriptions.push_back(_transitionManager->OnContextChanged.Subscribe([this](IContext&) {
            // The message is set before the view is shown, so an old one doesn't appear.
            Greet();
            _view->SetActive(_user->CurrentContext == ContextType::Menu);
        }));
        // Carries out the first wish given to OpenDoorway, but only once the menu is fully
        // entered. With Wish::None it waits for a button.
        _subscriptions.push_back(_transitionManager->OnTransitionCompleted.Subscribe([this](auto, ContextType now) {
            if (now == ContextType::Menu && _wish != Wish::None) Ask(_wish);
        }));
        _subscriptions.push_back(_game->OnJoinTable.Subscribe([this] { EnterTable(); }));
        _subscriptions.push_back(_game->OnJoinTableError.Subscribe([this](int) { Say("doorway_no_table"); }));
        _subscriptions.push_back(_game->OnCreateTable.Subscribe([this](int errorCode) {
            if (errorCode != 0) Say("doorway_no_table");    // so a quick game is refused
        }));
        // This event may also come when nobody wants to watch; WatchATable checks the wish itself.
        _subscriptions.push_back(_room->OnTableUpdated.Subscribe([this] { WatchATable(); }));
    }

private:
    void Offer(const char* button, Wish wish) {
        _subscriptions.push_back(_view->Find(button)->Get<UiButton>()->AddOnClickListener([this, wish] { Ask(wish); }));
    }

    // Play needs a single request. Watch takes two steps: join the first classic room here, then
    // choose a table in WatchATable when the room's tables arrive.
    void Ask(Wish wish) {
        _wish = wish;
        Say("doorway_looking_for_table");
        if (wish == Wish::Play) {
            // Cleared before the request, so that a later table update isn't taken for a wish to
            // watch, and the next return to the menu doesn't start another game.
            _wish = Wish::None;
            return _requests->SendQuickPlay(0, 0, 0);
        }
        const auto& rooms = _locator->Require<RoomModelList>()->GetRooms(MenuItemType::ClassicRooms);
        if (rooms.empty()) return Say("doorway_no_table");
        // The pending room is noted before the request, so it is in place when the answer comes.
        _room->PendingRoom = rooms.front();
        _requests->SendJoinRoom(rooms.front()->Id);    // its tables come with the answer
    }

    // The fullest one: there a game runs.
    void WatchATable() {
        if (_wish != Wish::Watch) return;
        // Cleared at once, so that further updates of the room don't join a second table.
        _wish = Wish::None;
        // A seat is an optional, empty when nobody sits there, so the length of Users alone
        // wouldn't give the number of players.
        const auto countPlayers = [](const std::shared_ptr<TableModel>& table) {
            return std::ranges::count_if(table->Users, [](const auto& seat) { return seat.has_value(); });
        };
        // Among equals the first wins: with 2, 4 and 4 players it is the second table. Without
        // tables the result is the end iterator, which must not be read.
        const auto table = std::ranges::max_element(_room->Tables, {}, countPlayers);
        if (table == _room->Tables.end()) return Say("doorway_no_table");
        _requests->SendJoinTable(-1, (*table)->Id);
    }

    void EnterTable() {
        // Already in the game, so a join reported there mustn't switch the context again.
        if (_user->CurrentContext == ContextType::Game) return;
        _wish = Wish::None;
        // Paused before the switch, so that messages wait for the new context instead of reaching
        // the old one.
        _remoteLayer->Pause();
        _transitionManager->Switch(ContextInitializerType::Game);
    }

    // A reason for being sent back is told once: the next table would take it for its own.
    void Greet() {
        // Reads and clears the reason in one step. Without a reason, the usual invitation to
        // choose is shown.
        switch (std::exchange(_game->KickReason, KickReason::None)) {
            case KickReason::ThreeAutoPlay: return Say("doorway_missed_turns");
            case KickReason::NotEnoughChip: return Say("doorway_no_chips");
            case KickReason::None: return Say("doorway_choose");
        }
    }

    // Takes the key of a localized text, not the text itself. The view must be loaded, so it is
    // called only from handlers subscribed after LoadView.
    void Say(const char* term) { _view->Find("Frame/Message")->Get<engine::Text>()->SetText(Util::Localized(term)); }

    const std::shared_ptr<IServiceLocator> _locator;
    std::shared_ptr<IRemoteLayer> _remoteLayer;
    std::shared_ptr<IRequestService> _requests;
    std::shared_ptr<ITransitionManager> _transitionManager;
    std::shared_ptr<UserModel> _user;
    std::shared_ptr<ActiveGameModel> _game;
    std::shared_ptr<CurrentRoomModel> _room;
    engine::Ref<engine::Node> _view;
    Wish _wish;
    // As the last member it is destroyed first, so the subscriptions, whose handlers use this
    // object, go before the services and the view.
    std::vector<engine::Subscription> _subscriptions;
};

// The node holds the component, so the caller has nothing to keep.
void OpenDoorway(MasterServiceLocator& masterLocator, Wish first) {
    engine::Node::Make("Doorway")->Add<Doorway>(masterLocator, first);
}

}    // namespace dev_scenarios
