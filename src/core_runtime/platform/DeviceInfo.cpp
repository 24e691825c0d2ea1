#include "core_runtime/platform/DeviceInfo.h"

#include <mutex>

#include "core_runtime/platform/DeviceInfoAndroid.h"
#include "core_runtime/platform/DeviceInfoCacheDecorator.h"
#include "core_runtime/platform/DeviceInfoDefault.h"
#include "core_runtime/results/Preconditions.h"
#include "core_runtime/util/ReflectionHelper.h"
#include "engine/base/type_name.h"

namespace Vantor::Core::Platform {

namespace {

struct {
    std::mutex mutex;
    std::shared_ptr<DeviceInfoBase> instance;
} process;

}    // namespace

std::shared_ptr<DeviceInfoBase> DeviceInfoBuilder::Build() const {
    const std::string provider = engine::FullTypeName<DeviceInfoAndroid>();
    const auto make = [] { return std::make_shared<DeviceInfoAndroid>(); };
    Util::ReflectionHelper::AddConstructor<DeviceInfoBase>(provider, make);
    auto deviceInfo = ReflectPlatformDeviceInfo(provider);
    try {
        deviceInfo->Initialize();
    } catch (...) {}    // the provider can still answer everything else
    return deviceInfo;
}

std::shared_ptr<DeviceInfoBase> DeviceInfoBuilder::BuildCaching(std::shared_ptr<DeviceInfoBase> baseInstance) const {
    return std::make_shared<DeviceInfoCacheDecorator>(baseInstance ? std::move(baseInstance) : Build());
}

std::shared_ptr<DeviceInfoBase> DeviceInfoBuilder::ReflectPlatformDeviceInfo(const std::string& qualifiedTypeName) {
    auto deviceInfo = Util::ReflectionHelper::TryResolve<DeviceInfoBase>(qualifiedTypeName);
    return deviceInfo ? deviceInfo : std::make_shared<DeviceInfoDefault>();
}

std::shared_ptr<DeviceInfoBase> DeviceInfo::Instance() {
    {
        std::lock_guard lock(process.mutex);
        if (process.instance) return process.instance;
    }
    const auto built = CreateDefault();    // outside the lock: a provider may ask for the instance itself
    std::lock_guard lock(process.mutex);
    if (!process.instance) process.instance = built;
    return process.instance;
}

void DeviceInfo::InitializeWithCustomImplementation(std::shared_ptr<DeviceInfoBase> newValue) {
    if (!ErrorHandling::Preconditions::NotNull(newValue, "newValue")) return;
    std::lock_guard lock(process.mutex);
    process.instance.swap(newValue);
}

void DeviceInfo::Reset() {
    std::shared_ptr<DeviceInfoBase> old;
    std::lock_guard lock(process.mutex);
    process.instance.swap(old);
}

std::shared_ptr<DeviceInformation> DeviceInformation::Get(const Orvik* orvik) {
    return orvik ? orvik->Get<DeviceInformation>() : std::make_shared<DeviceInformation>(DeviceInfo::Instance());
}

void DeviceInformation::InitializeWithCustomImplementation(std::shared_ptr<DeviceInfoBase> newValue) {
    DeviceInfo::InitializeWithCustomImplementation(newValue);
    _deviceInfo = std::move(newValue);
}

void OrvikDependencyCorePlatform::Init(Orvik::Builder& builder) {
    builder.SetFactory<DeviceInfoBase>([](auto&) { return DeviceInfo::CreateDefault(); });
    builder.AddDecorator<DeviceInfoBase>([](auto&, std::shared_ptr<DeviceInfoBase> instance) {
        DeviceInfo::InitializeWithCustomImplementation(instance);
        return instance;
    });
    builder.SetFactory<DeviceInformation>(
        [](Orvik::Initializer& kit) { return std::make_shared<DeviceInformation>(kit.Get<DeviceInfoBase>()); });
}

}    // namespace Vantor::Core::Platform
