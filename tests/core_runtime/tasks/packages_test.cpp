#include <gtest/gtest.h>

#include "core_runtime/dispatch/ApplicationLifecycle.h"
#include "core_runtime/dispatch/MainThreadDispatcher.h"
#include "core_runtime/tasks/OrvikDependencyCoreTasks.h"
#include "core_runtime/tasks/TaskUtil.h"
#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"

namespace Vantor::Core {

TEST(CorePackages, RegisterOneLifecycleAndTheMainThread) {
    engine::clock.TakeInHand();
    Orvik::Builder builder({"app", "1"});
    builder.RegisterAll({Orvik::PackageType::Of<Tasks::OrvikDependencyCoreTasks>(),
                         Orvik::PackageType::Of<Util::OrvikDependencyCoreUtilPlatform>()});
    const auto kit = builder.Build(false);
    EXPECT_EQ(kit->Get<Util::IApplicationLifecycleProducer>(), kit->Get<Util::ApplicationLifecycle>());
    EXPECT_EQ(kit->Get<Util::IApplicationLifecycleConsumer>(), kit->Get<Util::ApplicationLifecycle>());
    const auto dispatcher =
        std::dynamic_pointer_cast<Util::MainThreadDispatcher>(kit->Get<Util::ThreadDispatcherBase>());
    ASSERT_TRUE(dispatcher);
    EXPECT_EQ(kit->Get<Util::IHeartBeat>(), dispatcher->GenerateHeartBeat());

    int ticks = 0, endedAt = 0;
    const auto onTick = kit->Get<Util::IHeartBeat>()->HeartBeat.Subscribe([&] { ++ticks; });
    Tasks::TaskUtil::Delay(engine::TimeSpan::FromSeconds(1)).WhenDone([&] { endedAt = ticks; });
    engine::StepFrame(0.5);
    engine::StepFrame(0.5);
    EXPECT_EQ(endedAt, 1);    // early in the second frame, before its tick
    kit->Dispose();
    EXPECT_TRUE(dispatcher->IsDisposed());
    Tasks::TaskUtil::Cleanup();
    engine::scenes.Clear();
    engine::clock.Release();
}

}    // namespace Vantor::Core
