#pragma once
#include <memory>

#include "core_runtime/platform/DeviceInfoBase.h"

namespace Vantor::Core::Platform {

// Forwards to another provider: a base for those that change a few answers.
class DeviceInfoWrapper : public DeviceInfoBase {
public:
    explicit DeviceInfoWrapper(std::shared_ptr<DeviceInfoBase> wrappedInstance)
        : _wrappedInstance(std::move(wrappedInstance)) {}

#define MEMBER(Type, Name, Missing, Counts) \
    Type Name() const override { return _wrappedInstance->Name(); }
    DEVICE_INFO_MEMBERS(MEMBER, MEMBER, MEMBER)
#undef MEMBER
    engine::Task<std::int32_t> CPULoadPercentage() const override { return _wrappedInstance->CPULoadPercentage(); }
    Core::Platform::MemoryUtilizationInfo GetMemoryUtilizationInfo(MemoryUtilizationCounters counters) const override {
        return _wrappedInstance->GetMemoryUtilizationInfo(counters);
    }
    Core::Platform::MemoryUtilizationInfo MemoryUtilizationInfo() const override {
        return _wrappedInstance->MemoryUtilizationInfo();
    }

protected:
    const std::shared_ptr<DeviceInfoBase> _wrappedInstance;
};

}    // namespace Vantor::Core::Platform
