/*
 * The calls by which table objects drive their views without knowing the classes behind them.
 * Setup comes first: it gives a view its listener, its pool and the neighbouring views. After
 * that, notices of tiles moving make one view give up a TileView and pass it to the next, from the
 * pile to a rack or a stack, and from a stack to a rack. The player's own rack and pile have extra
 * interfaces, to be implemented beside the common ones.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "shell/screens/IView.h"
#include "table/rules/Tile.h"

// What the objects of the table (racks, pile, stacks) tell their views. Objects hold views by engine::Ref, views hold
// objects weakly: either can go first.
namespace Tessaro {

// Declared only, which is enough for the references and smart pointers in these signatures.
class TileView;
class TileSet;
struct IRack;
struct IStackPile;
struct IPlayerPool;
struct IPoolListener;
struct ITilePool;

enum class TablePosition { Bottom = 0, Right = 1, Top = 2, Left = 3, SpectatorLeft = 4, SpectatorBottom = 5 };

// The argument only selects the overload; its value is not read. The table is built at the first
// call and shared by later ones.
inline const engine::EnumNames& NamesOf(TablePosition) {
    using enum TablePosition;
    static const auto names = engine::MakeEnumNames<TablePosition>({{Bottom, "Bottom"},
                                                                    {Right, "Right"},
                                                                    {Top, "Top"},
                                                                    {Left, "Left"},
                                                                    {SpectatorLeft, "SpectatorLeft"},
                                                                    {SpectatorBottom, "SpectatorBottom"}});
    return names;
}

struct IStackPileView;

// Virtual inheritance leaves a class with one IView even when another base brings in IView
// virtually too.
struct IRackView : virtual IView {
    virtual void SetPosition(TablePosition position) = 0;
    virtual TileView* GetTileView(const TilePtr& tile) = 0;    // null when it shows no such tile
    virtual void Push(TileView& tileView) = 0;
    virtual void OnTilePushedToStackPile(const TilePtr& tile, bool isAutoMove) = 0;
    virtual void SetStackView(const engine::Ref<IStackPileView>& stackView) = 0;
    virtual void SetRack(const std::shared_ptr<IRack>& rack) = 0;
    virtual void Reset() = 0;
    // PoolView::AddRackView calls this with the world position of the pile.
    virtual void SetPoolViewPosition(engine::Vec3 position) = 0;
};

// The player's own hand.
struct IPlayerRackView {
    virtual ~IPlayerRackView() = default;
    virtual void OnTilesAdded(const std::vector<TilePtr>& tiles, bool isAnyDouble = false, bool isGameEnd = false) = 0;
    virtual void OnEndGameTilesAdded(const std::vector<std::shared_ptr<TileSet>>& tileSets) = 0;
    virtual void PushWithDrag(TileView& tileView, engine::Vec3 pressPosition) = 0;
    virtual void SetSortButtonsActive(bool isActive) = 0;
    virtual void SmartSort() = 0;
    virtual void UpdateLastPulledFromPoolTile(const TilePtr& tile) = 0;    // the server told what the face-down tile is

    // At a tournament table; elsewhere nothing.
    virtual void SetTournamentType(bool) {}
    virtual void SetGlow(bool) {}
};

struct IStackPileView : virtual IView {
    virtual void SetTilePool(const std::shared_ptr<ITilePool>& pool) = 0;
    // StackView gives up its top tile here and does not look at the argument.
    virtual void OnTilePushedToRack(const TilePtr& tile) = 0;
    virtual void OnTilePushedFromRack(const TilePtr& tile) = 0;
    // Brings the view itself, since the pile has already let go of it.
    virtual void OnTilePushedFromPool(TileView& tileView) = 0;
    virtual void SetPosition(TablePosition position) = 0;
    virtual void OnFilled(const std::vector<TilePtr>& tiles) = 0;    // the top one last
    virtual void Reset() = 0;
    virtual void SetRack(const engine::Ref<IRackView>& rackView) = 0;
    virtual void SetStackPile(const std::shared_ptr<IStackPile>& stackPile) = 0;
    virtual void SetDoubleIndicatorActive(bool isActive) = 0;
};

struct IPoolPileView : virtual IView {
    virtual void OnTopTileUpdated(const TilePtr& tile) = 0;
    virtual void AddRackView(const engine::Ref<IRackView>& rackView) = 0;
    virtual void SetStackView(const engine::Ref<IStackPileView>& stackView) = 0;
    // The index counts the AddRackView calls, from 0.
    virtual void OnTilePushedToRack(const TilePtr& tile, int rackIndex) = 0;
    virtual void OnTilePushedToStack(const TilePtr& tile) = 0;
    virtual void OnTileCountChanged(int count) = 0;
    virtual void SetSpectator(bool isSpectator) = 0;
    virtual void SetPoolListener(const std::shared_ptr<IPoolListener>& listener) = 0;
    // PoolView takes a negative id to mean that there is no indicator yet.
    virtual void SetTrumpTile(int tileId) = 0;
    virtual void OnShowedTrump() = 0;
};

// Not an IView itself: BasicPlayerPoolView gets that from PoolView and adds this beside it.
struct IPlayerPoolPileView {
    virtual ~IPlayerPoolPileView() = default;
    virtual void SetPlayerPool(const std::shared_ptr<IPlayerPool>& pool) = 0;
    virtual void SetPlayerRackView(const engine::Ref<IRackView>& rackView) = 0;
};

}    // namespace Tessaro
