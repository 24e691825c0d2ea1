#include <gtest/gtest.h>

#include "engine/input/register.h"
#include "engine/motion/register.h"
#include "engine/render/register.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/ui/register.h"

using namespace engine;

namespace {

// Under a hidden node, so that no hook runs: this is about the files. Every folder with components registers them here.
TEST(EveryView, CanBeLoadedAndCopied) {
    RegisterMotion(components);
    RegisterRender(components);
    RegisterInput(components);
    RegisterUi(components);
    SetViewFolders({"assets/views", "tests/views"});
    const Ref<Node> hidden = Node::Make("Hidden");
    hidden->SetActive(false);
    for (const std::string& view : AllViews()) try {
        LoadView(view, hidden.Get())->Copy(hidden.Get());
    } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
    scenes.Clear();
}

}  // namespace
