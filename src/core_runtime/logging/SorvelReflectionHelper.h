#pragma once
#include "core_runtime/util/ReflectionHelper.h"

namespace Vantor::Core::Sorvel {

namespace SorvelReflectionHelper = Util::ReflectionHelper;

}    // namespace Vantor::Core::Sorvel
