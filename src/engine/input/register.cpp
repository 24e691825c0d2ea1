#include "engine/input/register.h"

#include "engine/input/collider.h"

namespace engine {

void RegisterInput(ComponentCatalogue& catalogue) { catalogue.Add<BoxCollider>("BoxCollider"); }

}    // namespace engine
