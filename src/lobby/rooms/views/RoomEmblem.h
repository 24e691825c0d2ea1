#pragma once
#include <vector>

#include "engine/ui/image.h"

namespace Tessaro {

// The picture of a room, by its place in the list. Rooms beyond the last of the `sprites` keep that one.
class RoomEmblem : public engine::Component {
public:
    void SetPlace(int place);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Image> image;
    std::vector<engine::SpritePtr> sprites;
};

}    // namespace Tessaro
