#pragma once
#include "dev_scenarios/samples/TableSample.h"
#include "shell/events/EventExecutor.h"
#include "table/register.h"
#include "table/views/TileMoveEvent.h"
#include "table/views/TileView.h"
#include "table/views/TileViewContainer.h"
#include "tests/shell/ui/screen_shape_fixture.h"

namespace tests {

// Tiles and what holds them, from their view files.
class TableTest : public ScreenShapeTest {
protected:
    TableTest() {
        Tessaro::RegisterTable(engine::components);
        Resize(1920, 1080);
    }

    template <class View> View& Open(const std::string& name) {
        View& view = *engine::LoadView(name, _layout.Get())->Get<View>();
        view.Initialize();
        return view;
    }
    Tessaro::TileView& OpenTile(int id, engine::Vec2 position = {}) {
        auto& tile = Open<Tessaro::TileView>("Tile");
        tile.SetTile(std::make_shared<Tessaro::Tile>(id));
        tile.SetSize(0.8f, 1.08f);
        tile.SetLocalPosition(position);
        return tile;
    }

    static void Press(engine::Vec2 world) { engine::input.Press(engine::camera.ToScreen(world)), engine::StepFrame(0); }
    static void MoveTo(engine::Vec2 world) {
        engine::input.MoveTo(engine::camera.ToScreen(world)), engine::StepFrame(0);
    }
    static void Release() { engine::input.Release(), engine::StepFrame(0); }

    engine::Ref<engine::Node> _layout = engine::Node::Make("Layout");
};

}    // namespace tests
