#include "core_runtime/util/ClientId.h"

#include "core_runtime/results/Preconditions.h"

namespace Vantor::Core::Util {

ClientId::ClientId(std::int32_t value, std::string name)
    : NamedNumber(value, ErrorHandling::Preconditions::NotNullOrEmpty(name, "name")
                             ? std::move(name)
                             : "Unknown (" + std::to_string(value) + ")") {}

}    // namespace Vantor::Core::Util
