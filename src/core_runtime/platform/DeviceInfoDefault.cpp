#include "core_runtime/platform/DeviceInfoDefault.h"

#include "engine/base/clock.h"
#include "engine/base/guid.h"

namespace Vantor::Core::Platform {

std::string DeviceInfoDefault::NewIdentifier() { return engine::Guid::Random().ToText(); }

std::string DeviceInfoDefault::TimeZone() const {
    const std::string zone = engine::clock.ZoneId();
    return zone.empty() || zone == "Local" ? UnknownValue : zone;
}

}    // namespace Vantor::Core::Platform
