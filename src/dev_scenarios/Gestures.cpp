#include "dev_scenarios/Gestures.h"

#include "app/contexts/GameContext.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/scenes.h"
#include "table/rules/Rack.h"
#include "table/rules/StackPile.h"
#include "table/views/BasicPlayerRackView.h"
#include "table/views/PoolView.h"
#include "table/views/StackView.h"

namespace dev_scenarios {

using namespace Tessaro;

namespace {

const TileView* FindTile(int id) {
    const TileView* found = nullptr;
    for (const auto& top : engine::scenes.TopNodes())
        top->Visit([&](const engine::Node& node) {
            const auto* view = node.Get<TileView>();
            if (view && view->Tile() && view->Tile()->Id == id && node.IsActiveInScene() && view->InputListener())
                found = view;
        });
    return found;
}

engine::Vec2 OnScreen(engine::Vec3 position) { return engine::camera.ToScreen(position.XY()); }

engine::Vec3 PlaceOf(const GameContext& table, Index2D cell) {
    const auto rack = table.Items().Racks[GameContext::Bottom]->GetRackView().As<BasicPlayerRackView>();
    return rack->GetNode().Parent()->World().Point(rack->SlotPosition(cell));
}

void Drag(int tileId, engine::Vec3 to, int frames = 5) {
    if (const TileView* view = FindTile(tileId))
        engine::input.Drag(OnScreen(view->GetNode().Position()), OnScreen(to), frames);
}

}    // namespace

void DragToRack(const GameContext& table, int tileId, Index2D cell) { Drag(tileId, PlaceOf(table, cell)); }

void PressTile(int tileId) {
    if (const TileView* view = FindTile(tileId)) engine::input.Press(OnScreen(view->GetNode().Position()));
}

void CarryToRack(const GameContext& table, Index2D cell) {
    constexpr int frames = 5;
    const engine::Vec2 from = engine::input.Position(), to = OnScreen(PlaceOf(table, cell));
    for (int frame = 1; frame <= frames; ++frame) {
        engine::input.MoveTo(from + (to - from) * (static_cast<float>(frame) / frames));
        engine::input.Wait();
    }
    engine::input.Release();
}

void DragToOwnStack(const GameContext& table, int tileId) {
    Drag(tileId, table.Items().Stacks[GameContext::Bottom]->GetStackView().As<StackView>()->GetNode().Position());
}

void DragToPile(int tileId) {
    constexpr int slowly = 15;    // frames: the client ignores a quick drop there as a slip
    Drag(tileId, engine::scenes.First<PoolView>()->GetNode().Position(), slowly);
}

}    // namespace dev_scenarios
