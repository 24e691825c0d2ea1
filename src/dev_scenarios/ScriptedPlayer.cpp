#include "dev_scenarios/ScriptedPlayer.h"

#include <algorithm>

#include "app/contexts/GameContext.h"
#include "dev_scenarios/Gestures.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "standin/okey/strategy.h"
#include "table/model/ActiveGameModel.h"
#include "table/rules/PlayerRack.h"
#include "table/rules/StackPile.h"

namespace dev_scenarios {

using namespace Tessaro;

namespace {

using Places = std::vector<std::pair<Index2D, int>>;

// How a winning hand has to lie: its sets apart from each other.
Places LayOut(const standin::Board& sets) {
    Places places;
    Index2D cursor;
    for (const standin::Tiles& set : sets) {
        if (cursor.ColumnIndex + static_cast<int>(set.size()) > RackList::Columns) cursor = {0, cursor.RowIndex + 1};
        for (const int id : set) places.emplace_back(cursor, id), ++cursor.ColumnIndex;
        ++cursor.ColumnIndex;
    }
    return places;
}

Index2D FreeCell(const RackList& grid, const Places& places) {
    for (int row = RackList::Rows; row-- > 0;)
        for (int column = RackList::Columns; column-- > 0;) {
            const Index2D cell{column, row};
            if (!grid[cell] && std::ranges::find(places, cell, &Places::value_type::first) == places.end()) return cell;
        }
    return {};
}

}    // namespace

bool ScriptedPlayer::IsResting() {
    const double now = engine::clock.UnscaledTime();
    if (!engine::input.IsIdle() || now < _restsUntil) return true;
    _restsUntil = now + 0.7;    // until the tiles have come to rest
    return false;
}

void ScriptedPlayer::Step(const GameContext& table) {
    const auto rack = std::dynamic_pointer_cast<PlayerRack>(table.Items().Racks[GameContext::Bottom]);
    if (!rack || !_game->IsGameActive) return;
    if (std::exchange(_gameId, _game->GameId) != _game->GameId) {
        _hasShownIndicator = false;
        _double = Double::Undecided;
        _restsUntil = engine::clock.UnscaledTime() + 1.5;    // to look at the new hand
    }
    if (!_game->IsMyTurn() || !(rack->CanDraw() || rack->CanPush()) || IsResting()) return;

    Hand hand;
    for (const TilePtr& tile : rack->TileListInRack().ToList()) hand.push_back(tile->Id);
    std::ranges::sort(hand);
    if (!hand.empty() && hand.back() == Tile::PooledTileId) return;    // the drawn tile isn't known yet
    if (rack->CanDraw()) return Draw(table, hand);
    if (TryToShowIndicator(hand) || TryToGoDouble(hand) || TryToFinish(table, *rack, hand)) return;
    Discard(table, hand);
}

void ScriptedPlayer::Draw(const GameContext& table, const Hand& hand) {
    const std::vector<TilePtr> offered = table.Items().Stacks[GameContext::Left]->Tiles();
    const standin::Judge judge(_game->Trump);
    const bool takes = !offered.empty() && standin::WantsTile(hand, offered.back()->Id, judge, _game->AmIGoingDouble);
    DragToRack(table, takes ? offered.back()->Id : Tile::PooledTileId, {RackList::Columns - 1, 1});
}

bool ScriptedPlayer::TryToShowIndicator(const Hand& hand) {
    const standin::Judge judge(_game->Trump);
    const auto twin = std::ranges::find_if(hand, [&](int id) { return judge.ShowsIndicator(id); });
    if (twin == hand.end() || !_game->IsTrumpTurn || std::exchange(_hasShownIndicator, true)) return false;
    DragToPile(*twin);
    return true;
}

bool ScriptedPlayer::TryToGoDouble(const Hand& hand) {
    if (_game->AmIGoingDouble) return false;
    const Double before = _double;
    if (before == Double::Asked) engine::input.Click("BasicPopupView/Popup/Buttons/Right");
    if (before != Double::Undecided) {
        _double = Double::Decided;
        return before == Double::Asked;
    }
    const bool wants = standin::WantsToGoDouble(hand, standin::Judge(_game->Trump));
    if (wants) engine::input.Click("Buttons/GoDouble");
    _double = wants ? Double::Asked : Double::Decided;
    return wants;
}

bool ScriptedPlayer::TryToFinish(const GameContext& table, const PlayerRack& rack, const Hand& hand) {
    const auto finish = standin::FindFinish(hand, standin::Judge(_game->Trump), _game->AmIGoingDouble);
    if (!finish) return false;
    const RackList& grid = rack.TileListInRack();
    const Places places = LayOut(finish->board);
    const auto wrong = std::ranges::find_if(
        places, [&](const auto& place) { return !grid[place.first] || grid[place.first]->Id != place.second; });
    if (wrong == places.end()) DragToPile(finish->last);
    else if (const TilePtr& inTheWay = grid[wrong->first]) DragToRack(table, inTheWay->Id, FreeCell(grid, places));
    else DragToRack(table, wrong->second, wrong->first);
    return true;
}

void ScriptedPlayer::Discard(const GameContext& table, const Hand& hand) {
    const standin::Judge judge(_game->Trump);
    const auto finish = standin::FindFinish(hand, judge, _game->AmIGoingDouble);
    const int tile = finish ? finish->last : standin::ChooseDiscards(hand, judge, _game->AmIGoingDouble).front();
    DragToOwnStack(table, tile);
}

}    // namespace dev_scenarios
