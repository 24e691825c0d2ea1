/*
 * Ends a failed Require with a std::logic_error that names the type, whether it was unregistered
 * or registered as null.
 */
#include "shell/locator/IServiceLocator.h"

#include <stdexcept>

#include "engine/base/type_name.h"

namespace Meridane::ServiceLocating {

void IServiceLocator::ThrowMissing(std::type_index type) {
    throw std::logic_error(engine::FullTypeName(type) + " is required, but isn't registered");
}

}    // namespace Meridane::ServiceLocating
