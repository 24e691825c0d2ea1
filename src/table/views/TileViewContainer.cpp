#include "table/views/TileViewContainer.h"

namespace Tessaro {

engine::Vec3 TileViewContainer::ToLayout(engine::Vec3 world) const {
    const engine::Node* layout = GetNode().Parent();
    const auto place = layout ? layout->World().Under(world.XY()) : std::nullopt;
    return place ? engine::Vec3(*place) : world;
}

}    // namespace Tessaro
