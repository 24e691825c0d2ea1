#pragma once
#include <string>

#include "core_runtime/platform/DeviceInfoMembers.h"
#include "core_runtime/platform/DeviceTypes.h"
#include "core_runtime/util/ClientId.h"
#include "engine/async/task.h"

namespace Vantor::Core::Platform {

// What is known about the device. A provider overrides what it can tell, and may throw. Callers hold a
// DeviceInfoCacheDecorator, which then answers "Unknown" or zero.
class DeviceInfoBase {
public:
    virtual ~DeviceInfoBase() = default;
    virtual void Initialize() {}

#define MEMBER(Type, Name, Missing, Counts) \
    virtual Type Name() const { return Missing; }
    DEVICE_INFO_MEMBERS(MEMBER, MEMBER, MEMBER)
#undef MEMBER
    virtual engine::Task<std::int32_t> CPULoadPercentage() const { return engine::Task<std::int32_t>::From(-1); }
    virtual Core::Platform::MemoryUtilizationInfo GetMemoryUtilizationInfo(MemoryUtilizationCounters) const {
        return {};
    }
    virtual Core::Platform::MemoryUtilizationInfo MemoryUtilizationInfo() const {
        return GetMemoryUtilizationInfo(MemoryUtilizationCounters::All);
    }

protected:
    static constexpr const char* UnknownValue = DeviceInfoConstants::UnknownValue;
    static std::string CultureName();
    Util::ClientId AndroidClientId() const;    // by the form factor
};

}    // namespace Vantor::Core::Platform
