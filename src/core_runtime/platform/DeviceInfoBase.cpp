#include "core_runtime/platform/DeviceInfoBase.h"

#include "engine/base/culture.h"

namespace Vantor::Core::Platform {

std::string DeviceInfoBase::CultureName() {
    const std::string& code = engine::Culture::Current().code;
    return code.empty() ? "en-US" : code;
}

Util::ClientId DeviceInfoBase::AndroidClientId() const {
    return FormFactor() == FormFactor::Tablet ? Util::ClientId::AndroidTablet : Util::ClientId::AndroidPhone;
}

}    // namespace Vantor::Core::Platform
