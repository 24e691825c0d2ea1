/*
 * Takes the clip from the node's rectangle, which creation makes sure exists.
 */
#include "engine/ui/mask.h"

#include "engine/ui/rectangle.h"

namespace engine {

Rect Mask::WorldClip() const { return Rectangle::Of(GetNode()).WorldArea(); }
void Mask::OnCreated() { Rectangle::Of(GetNode()); }

}    // namespace engine
