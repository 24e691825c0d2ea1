#include "engine/motion/register.h"

#include "engine/motion/animator.h"

namespace engine {

void RegisterMotion(ComponentCatalogue& catalogue) { catalogue.Add<Animator>("Animator"); }

}    // namespace engine
