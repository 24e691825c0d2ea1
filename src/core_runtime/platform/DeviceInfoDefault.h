#pragma once
#include "core_runtime/platform/DeviceInfoBase.h"

namespace Vantor::Core::Platform {

// For a platform without a provider of its own. Its identifier is another one in each run.
class DeviceInfoDefault : public DeviceInfoBase {
public:
    std::string LocaleCode() const override { return CultureName(); }
    std::string PreferredLanguage() const override { return CultureName(); }
    std::string TimeZone() const override;
    Util::ClientId ClientId() const override { return AndroidClientId(); }
    std::string DeviceUniqueIdentifier() const override { return _deviceUniqueIdentifier; }
    double RemainingMemoryMB() const override { return -1; }

private:
    const std::string _deviceUniqueIdentifier = NewIdentifier();
    static std::string NewIdentifier();
};

}    // namespace Vantor::Core::Platform
