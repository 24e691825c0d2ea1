#pragma once
#include <vector>

#include "engine/async/task.h"
#include "engine/scene/node.h"

namespace engine {

// Starts to rasterise the drawings of a view before it enters the scene below `parent`, in the sizes that its file
// gives them: small ones too, for together they would hold up its first frame. Each task ends with one of them. Does
// nothing where no frames are drawn, or only still ones.
std::vector<Task<>> PrepareDrawings(const Node& view, const Node* parent);

}    // namespace engine
