#pragma once
#include "engine/motion/tween.h"
#include "lobby/invitations/IInviteTableService.h"
#include "lobby/invitations/InviteTableFiltering.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class ActiveGameModel;
class InviteTablePlayers;
class SettingsModel;
struct IRequestService;

// Keeps the lists of who can be asked to this table. To a table with a high bet it invites players by itself, once the
// player has had time to ask his friends; at once if "Hemen Oyna" has led him to an empty one.
class InviteTableService : public IInviteTableService, public IDisposable {
public:
    explicit InviteTableService(IServiceLocator& locator);

    void SetInviteRoomPlayers(const std::vector<InviteTablePlayer>& players) override;
    void Dispose() override;

private:
    void UpdateFriends();
    void WaitForFriends();
    bool IsForStrangers() const;
    void InviteAutomatically(const std::vector<InviteTablePlayer>& candidates, std::int64_t gameCost);

    const InviteTableFiltering _filtering{};
    const std::shared_ptr<IFriendsManager> _friendsManager;
    const std::shared_ptr<InviteTablePlayers> _players;
    const std::shared_ptr<SettingsModel> _settings;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<IRequestService> _requestService;
    bool _expectsFriends = true;
    engine::DelayedCall _timeForFriends;
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
