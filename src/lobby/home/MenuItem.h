#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "lobby/models/RoomModel.h"
#include "sdk_services/game/ICrossPromoService.h"
#include "shell/utils/ReactiveProperty.h"

namespace Tessaro {

namespace MenuItemTypeExtension {
std::string Name(MenuItemType type);    // the id of its card; empty for an unknown one
}

// What a card of the home screen shows.
struct MenuItem {
    explicit MenuItem(MenuItemType type) : Type(type), Id(MenuItemTypeExtension::Name(type)) {}
    virtual ~MenuItem() = default;

    const MenuItemType Type;
    const std::string Id;
    std::string MiddleContent;
    ReactiveProperty<bool> IsActive{true};
};
using MenuItems = std::vector<std::shared_ptr<MenuItem>>;

struct TournamentMenuItem : MenuItem {
    TournamentMenuItem() : MenuItem(MenuItemType::Tournament) {}

    bool IsPlayerActiveTournament = false;    // the player is in the middle of one
    bool IsPrizeWaiting = false;              // none is on, but the player has won the last one
    std::int64_t GoldTournamentPrize = 0;     // diamonds
};

struct CrossPromoMenuItem : MenuItem {
    explicit CrossPromoMenuItem(CrossPromoType game) : MenuItem(MenuItemType::CrossPromoPallaro), CrossPromo(game) {}

    const CrossPromoType CrossPromo;
};

}    // namespace Tessaro
