#pragma once
#include <memory>

#include "shell/contexts/IContextInitializer.h"
#include "tests/support/scene_fixture.h"

namespace tests {

// For a controller and its views without the rest of the client: the layers of the screen, and the services that every
// controller needs. The test adds the others to the locator.
class ScreensTest : public SceneTest {
protected:
    ScreensTest();
    ~ScreensTest() override;

    Node* On(const char* layer, const char* view) const { return stage->Child(layer)->Child(view); }

    engine::Ref<Node> stage;    // its children are the layers: Bottom, Middle, Top and Table
    Tessaro::MasterServiceLocator master;
    const std::shared_ptr<Tessaro::IServiceLocator> locator;
};

}    // namespace tests
