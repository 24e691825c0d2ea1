/*
 * Tells the container's builder how to make the core services. The base class registers a
 * dispatcher on pool threads and preferences in memory; the platform class, which names the base
 * as its dependency, registers other factories for just those two types.
 */
#include "core_runtime/dispatch/OrvikDependencyCoreUtil.h"

#include "core_runtime/dispatch/ApplicationLifecycle.h"
#include "core_runtime/dispatch/MainThreadDispatcher.h"
#include "core_runtime/dispatch/SingleThreadDispatcher.h"
#include "core_runtime/storage/InMemoryPreferences.h"
#include "core_runtime/storage/PlatformPreferences.h"

namespace Vantor::Core::Util {

void OrvikDependencyCoreUtil::Init(Orvik::Builder& builder) {
    builder.SetFactory<ThreadDispatcherBase>([](auto&) { return std::make_shared<SingleThreadDispatcher>(); });
    builder.SetFactory<PreferencesBase>([](auto&) { return std::make_shared<InMemoryPreferences>(); });
    builder.SetFactory<ApplicationLifecycle>([](auto&) { return std::make_shared<ApplicationLifecycle>(); });
    builder.SetFactory<IApplicationLifecycleProducer>(
        [](Orvik::Initializer& kit) { return kit.Get<ApplicationLifecycle>(); });
    builder.SetFactory<IApplicationLifecycleConsumer>(
        [](Orvik::Initializer& kit) { return kit.Get<ApplicationLifecycle>(); });
    // Asks the container for its dispatcher instead of naming a class, so the heartbeat comes from
    // whichever dispatcher is registered and the platform class needs no entry for it.
    builder.SetFactory<IHeartBeat>(
        [](Orvik::Initializer& kit) { return kit.Get<ThreadDispatcherBase>()->GenerateHeartBeat(); });
}

void OrvikDependencyCoreUtilPlatform::Init(Orvik::Builder& builder) {
    builder.SetFactory<ThreadDispatcherBase>([](auto&) { return std::make_shared<MainThreadDispatcher>(); });
    builder.SetFactory<PreferencesBase>([](auto&) { return std::make_shared<PlatformUtil::PlatformPreferences>(); });
}

}    // namespace Vantor::Core::Util
