#pragma once
#include <memory>

#include "engine/ui/text.h"
#include "lobby/home/MenuItem.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(MenuItemType);

// A card of the home screen, for the item of its kind.
class RoomCard : public engine::Component {
public:
    bool IsFor(const MenuItem& item) const { return item.Id == MenuItemTypeExtension::Name(menuItemType); }
    void SetMenuItem(std::shared_ptr<MenuItem> item);
    void UpdateContent();
    virtual void Initialize() {}

    void Describe(engine::Fields& fields) override;

protected:
    virtual void UpdateChildContent() {}
    template <class T> T* Item() const { return dynamic_cast<T*>(_menuItem.get()); }    // null unless it is a T

private:
    MenuItemType menuItemType{};
    engine::Ref<engine::Text> playerCount;    // may be absent
    engine::Ref<UiButton> joinButton;         // may be absent
    std::shared_ptr<MenuItem> _menuItem;
};

}    // namespace Tessaro
