#pragma once
#include "dev_scenarios/harness/Scenario.h"
#include "dev_scenarios/harness/ViewGeneratorTest.h"

namespace Tessaro::Test::PlayMode {

// Base of scenarios that drive one view by itself: no login, no server, no context.
class PlayModeTestBase : public dev_scenarios::Scenario {
public:
    ~PlayModeTestBase() override;
    void SetUp() override;    // a new scene

protected:
    template <class T> T& CreateViewRoutine(ViewName name) {
        return ExpectPresent(WaitForTask(ViewGenerator->CreateViewCanvas<T>(name)), engine::EnumName(name));
    }
    template <class T> T& CreateViewWorldRoutine(ViewName name) {
        return ExpectPresent(WaitForTask(ViewGenerator->CreateViewWorld<T>(name)), engine::EnumName(name));
    }

    engine::Ref<PlayModeExtensions::ViewGeneratorTest> ViewGenerator;
};

}    // namespace Tessaro::Test::PlayMode
