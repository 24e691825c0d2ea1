#pragma once
#include "engine/ui/group.h"
#include "engine/ui/text.h"
#include "lobby/rooms/views/RoomEmblem.h"
#include "shell/ui/ScrollableView.h"

namespace Tessaro {

// A room's plate in the lobby's carousel. It fades out behind the neighbours of the front one.
class RoomListItem : public ScrollableView {
public:
    static constexpr float NeighbourScale = 0.8f;

    void SetText(const std::string& text) { title->SetText(text); }
    void SetPlace(int place) { emblem->SetPlace(place); }

    void OnLateUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> title;
    engine::Ref<RoomEmblem> emblem;
    engine::Ref<engine::Group> group;
};

}    // namespace Tessaro
