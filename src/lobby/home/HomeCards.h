#pragma once
#include <memory>

#include "lobby/home/MenuItem.h"

namespace Tessaro {

class HomeScreen;

// Which cards the home screen has: the classic rooms with their players, the tournament, and maybe a sister game.
class HomeCards {
public:
    HomeCards(HomeScreen& screen, std::shared_ptr<MenuItem> tournamentItem);

    void Build();
    void Show();
    void ShowPlayersCount();
    void OpenSisterGame() const;

private:
    void TrackSisterGame(const char* counter) const;

    HomeScreen& _screen;
    const std::shared_ptr<RoomModelList> _rooms;
    const std::shared_ptr<ICrossPromoService> _crossPromo;
    const std::shared_ptr<MenuItem> _classicItem = std::make_shared<MenuItem>(MenuItemType::ClassicRooms);
    const std::shared_ptr<MenuItem> _tournamentItem;
    MenuItems _menuItems;
};

}    // namespace Tessaro
