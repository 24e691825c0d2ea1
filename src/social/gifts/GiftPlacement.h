#pragma once
#include <optional>
#include <string>

#include "engine/render/sprite_renderer.h"
#include "engine/scene/node.h"

namespace Tessaro {

// A spot on the table where gifts land, or start from.
class GiftPlacement : public engine::Component {
public:
    std::string Id;    // the id of the player who sits there, in digits; for the spectators "-1", their position

    virtual bool IsSeat() const { return false; }                     // false for the spectators' place
    engine::SpriteRenderer* SpriteRenderer();                         // may be null
    engine::Vec3 Position() const { return GetNode().Position(); }    // in the world
    engine::Vec3 ParentPosition() const { return GetNode().Parent()->Position(); }
    virtual void SetGiftIcon(const engine::SpritePtr& sprite, bool isActive);    // seats show the picture, too

private:
    std::optional<engine::Ref<engine::SpriteRenderer>> _spriteRenderer;
};

}    // namespace Tessaro
