#include "lobby/home/views/RoomCard.h"

#include "engine/scene/fields.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(MenuItemType) {
    using enum MenuItemType;
    static const auto names = engine::MakeEnumNames<MenuItemType>(
        {{Tournament, "Tournament"}, {ClassicRooms, "ClassicRooms"}, {CrossPromoPallaro, "CrossPromoPallaro"}});
    return names;
}

void RoomCard::Describe(engine::Fields& fields) {
    fields.Value("menuItemType", menuItemType);
    fields.Link("playerCount", playerCount, engine::Need::Optional);
    fields.Link("joinButton", joinButton, engine::Need::Optional);
}

void RoomCard::SetMenuItem(std::shared_ptr<MenuItem> item) {
    _menuItem = std::move(item);
    UpdateContent();
}

void RoomCard::UpdateContent() {
    if (!_menuItem) return;
    const bool isActive = _menuItem->IsActive.Value();
    if (playerCount) playerCount->SetText(_menuItem->MiddleContent);
    if (joinButton) joinButton->SetInteractable(isActive);
    UpdateChildContent();
}

}    // namespace Tessaro
