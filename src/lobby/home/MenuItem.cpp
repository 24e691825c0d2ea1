#include "lobby/home/MenuItem.h"

namespace Tessaro {

std::string MenuItemTypeExtension::Name(MenuItemType type) {
    switch (type) {
        case MenuItemType::Tournament: return "TOURNAMENT";
        case MenuItemType::ClassicRooms: return "CLASSIC_ROOMS";
        case MenuItemType::CrossPromoPallaro: return "CROSS_PROMO_PALLARO";
    }
    return {};
}

}    // namespace Tessaro
