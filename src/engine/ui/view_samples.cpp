/*
 * Opens a view under a fresh parent node, which carries a canvas unless the sample is meant for
 * the world.
 */
#include "engine/ui/view_samples.h"

#include "engine/scene/view_file.h"
#include "engine/ui/canvas.h"

namespace engine {

Ref<Node> ViewSamples::Open(const std::string& view) const {
    const auto found = _samples.find(view);
    // A view that nobody added gets a canvas and no filling.
    const Sample sample = found == _samples.end() ? Sample() : found->second;
    const Ref<Node> above = Node::Make(sample.isInWorld ? "World" : "Screen");
    if (!sample.isInWorld) above->Add<Canvas>();
    const Ref<Node> opened = LoadView(view, above.Get());
    if (sample.fill) sample.fill(*opened);
    return opened;
}

}    // namespace engine
