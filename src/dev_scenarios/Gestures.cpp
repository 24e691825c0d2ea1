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

void Drag(int tileId, engine::Vec3 to, int frames = 5) {
    const auto onScreen = [](engine::Vec3 position) { return engine::camera.ToScreen(position.XY()); };
    if (const TileView* view = FindTile(tileId))
        engine::input.Drag(onScreen(view->GetNode().Position()), onScreen(to), frames);
}

}    // namespace

void DragToRack(const GameContext& table, int tileId, Index2D cell) {
    const auto rack = table.Items().Racks[GameContext::Bottom]->GetRackView().As<BasicPlayerRackView>();
    Drag(tileId, rack->GetNode().Parent()->World().Point(rack->SlotPosition(cell)));
}

void DragToOwnStack(const GameContext& table, int tileId) {
    Drag(tileId, table.Items().Stacks[GameContext::Bottom]->GetStackView().As<StackView>()->GetNode().Position());
}

void DragToPile(int tileId) {
    constexpr int slowly = 15;    // a quick one could be a slip
    Drag(tileId, engine::scenes.First<PoolView>()->GetNode().Position(), slowly);
}

}    // namespace dev_scenarios
