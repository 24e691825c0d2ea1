#pragma once
#include <vector>

#include "engine/ui/group.h"
#include "engine/ui/scroll_area.h"
#include "lobby/home/views/RoomCard.h"

namespace Tessaro {

// The home screen's strip of cards. It shows those that have an item, in its middle, and scrolls when they don't fit.
class RoomsScrollView : public engine::Component {
public:
    void SetItems(const MenuItems& items);
    void UpdateMenuItem(const MenuItem& item);
    void RedrawLayout();

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Routine LayOut();
    void CenterContent();
    void InitializeCards();

    std::vector<engine::Ref<RoomCard>> roomCards;
    engine::Ref<engine::Group> canvasGroup;
    engine::Ref<engine::ScrollArea> scrollRect;
    bool _hasItems = false;
    engine::RoutineId _layout;
};

}    // namespace Tessaro
