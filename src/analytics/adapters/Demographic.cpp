/*
 * Makes the default player record by passing the device's locale code to the other constructor.
 */
#include "analytics/adapters/Demographic.h"

#include "core_runtime/platform/DeviceInfo.h"

namespace Vantor::Metrics::Analytics::Adapters {

Demographic::Demographic() : Demographic(Core::Platform::DeviceInfo::LocaleCode()) {}

}    // namespace Vantor::Metrics::Analytics::Adapters
