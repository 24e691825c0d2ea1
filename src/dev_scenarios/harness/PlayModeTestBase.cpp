#include "dev_scenarios/harness/PlayModeTestBase.h"

#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"

namespace Tessaro::Test::PlayMode {

PlayModeTestBase::~PlayModeTestBase() { engine::scenes.Clear(); }

void PlayModeTestBase::SetUp() {
    engine::scenes.Register("TestScene", [] { engine::LoadView("TestScene"); });
    WaitForTask(engine::scenes.LoadLater("TestScene"));
    ViewGenerator = engine::scenes.First<PlayModeExtensions::ViewGeneratorTest>();
    ExpectPresent(ViewGenerator, "the scene's view generator");
}

}    // namespace Tessaro::Test::PlayMode
