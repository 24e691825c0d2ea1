#include "lobby/rooms/views/RoomEmblem.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace Tessaro {

void RoomEmblem::Describe(engine::Fields& fields) {
    fields.Link("image", image);
    fields.Value("sprites", sprites);
}

void RoomEmblem::SetPlace(int place) { image->SetSprite(sprites[std::min<std::size_t>(place, sprites.size() - 1)]); }

}    // namespace Tessaro
