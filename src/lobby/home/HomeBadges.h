#pragma once
#include <memory>

namespace Tessaro {

class HomeScreen;
struct IFriendsManager;
class InvitedUsersList;
class IPrefs;
struct TosPpModel;

// The marks on the buttons of the bottom bar. None is shown before the view is there.
class HomeBadges {
public:
    explicit HomeBadges(HomeScreen& screen);

    void ShowFriendsOnline() const;
    void ShowNewTerms() const;
    void RemindOfLeaderboard() const;    // twice a day at most
    void UpdateInvitees() const;         // asks the backend when the list is old

private:
    void ShowInvitees() const;

    const HomeScreen& _screen;
    const std::shared_ptr<IFriendsManager> _friends;
    const std::shared_ptr<InvitedUsersList> _invitees;
    const std::shared_ptr<TosPpModel> _terms;
    const std::shared_ptr<IPrefs> _prefs;
};

}    // namespace Tessaro
