/*
 * Takes a snapshot of one moment at the table and writes it as JSON. Of() gathers the parts from
 * three places: racks, stacks and pile from the GameContext, the turn from the game model, and the
 * clock from the seat views in the scene. ToJson() formats only these stored values, so it needs
 * no table any more. Whatever is absent from the table keeps the struct's default.
 */
#include "dev_scenarios/TableState.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "app/contexts/GameContext.h"
#include "engine/scene/scenes.h"
#include "table/model/ActiveGameModel.h"
#include "table/objects/RemotePlayerPool.h"
#include "table/rules/PlayerRack.h"
#include "table/rules/StackPile.h"
#include "table/screen/BasicGameProfileView.h"

namespace dev_scenarios {

using namespace Tessaro;

static std::vector<int> IdsOf(const std::vector<TilePtr>& tiles) {
    std::vector<int> ids;
    for (const TilePtr& tile : tiles) ids.push_back(tile->Id);
    return ids;
}

// Takes the largest time that a seat view reports, so seats that report 0 don't hide the one whose
// clock runs. Destroyed nodes are passed over, and with no seat the result is 0.
static double RemainingTime() {
    double remaining = 0;
    for (const auto& top : engine::scenes.TopNodes())
        top->Visit([&](const engine::Node& node) {
            if (const auto* seat = node.Get<BasicGameProfileView>(); seat && !node.IsDestroyed())
                remaining = std::max<double>(remaining, seat->RemainingTime());
        });
    return remaining;
}

TableState TableState::Of(const GameContext& table, const ActiveGameModel& game) {
    TableState state;
    const GameContext::TableItems items = table.Items();
    // The position in Racks is only the place in the list; a stack is filed under its rack's
    // Index. An Index outside 0 to 3 makes at() throw.
    for (std::size_t place = 0; place < items.Racks.size(); ++place)
        if (items.Racks[place] && items.Stacks[place])
            state.stacks.at(static_cast<std::size_t>(items.Racks[place]->Index)) = IdsOf(items.Stacks[place]->Tiles());
    // When the bottom rack is missing or is no PlayerRack, the cast gives null: the hand stays
    // empty and both permissions stay false.
    if (const auto own = std::dynamic_pointer_cast<PlayerRack>(items.Racks[GameContext::Bottom])) {
        state.hand = IdsOf(own->TileListInRack().ToList());
        // Sorted so that moving tiles about in the rack doesn't change the snapshot.
        std::ranges::sort(state.hand);
        state.mayDraw = own->CanDraw();
        state.mayDiscard = own->CanPush();
    }
    if (const auto pool = table.Pool()) state.pile = pool->GetTileCount();
    state.turn = game.CurrentPlayingPosition();
    state.remaining = RemainingTime();
    return state;
}

std::string TableState::ToJson() const {
    // An ordered_json keeps the keys in the order written here. The time is rounded to hundredths:
    // 12.3456 becomes 1234.56, then 1235, then 12.35.
    const nlohmann::ordered_json json{{"hand", hand},
                                      {"stacks", stacks},
                                      {"pile", pile},
                                      {"turn", turn},
                                      {"remaining", std::round(remaining * 100) / 100},
                                      {"may_draw", mayDraw},
                                      {"may_discard", mayDiscard}};
    return json.dump();
}

}    // namespace dev_scenarios
