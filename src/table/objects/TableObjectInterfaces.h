#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/async/task.h"
#include "engine/base/ref.h"
#include "table/rules/Index2D.h"
#include "table/rules/Tile.h"

// What the views ask of the table's objects. A false answer means that the rules forbid it now.
namespace Tessaro {

class QueueableEvent;
class RackList;
class TileSet;
class TileView;
struct IStackPileView;

// Lends the views of tiles to whoever shows some.
struct ITilePool {
    virtual ~ITilePool() = default;
    virtual TileView& GetTileView() = 0;
    virtual void AddToPool(TileView& tileView) = 0;
    virtual engine::Task<> Initialize() = 0;
};

struct IRack {
    virtual ~IRack() = default;
    // Queues the event behind those that the rack runs already.
    virtual void RunTileMoveEvent(const std::shared_ptr<QueueableEvent>& moveEvent) = 0;
    virtual TileView& GetTileView() = 0;
    virtual void AddToPool(TileView& tileView) = 0;
    virtual void OnIllegalState() = 0;    // the screen and the server disagree: build everything anew
};

// The player's own rack: a grid of two rows of fourteen cells.
struct IPlayerRack {
    virtual ~IPlayerRack() = default;
    virtual bool CanDraw() const = 0;
    virtual bool CanPush() const = 0;
    virtual std::optional<Index2D> GetItemIndex(const Tile& tile) const = 0;
    virtual void UpdateSets() = 0;
    virtual void UpdateEmptyTile(const TilePtr& tile) = 0;    // puts it in place of the face-down tile
    virtual void SetSets(const std::vector<std::shared_ptr<TileSet>>& sets) = 0;
    virtual int GetTileCount() const = 0;
    virtual bool IsTrumpTurn() const = 0;
    virtual void RemoveTile(const TilePtr& tile) = 0;
    virtual bool TryToMoveTileSetAt(const std::shared_ptr<TileSet>& tileSet, Index2D targetIndex,
                                    const TilePtr& holdingTile) = 0;
    virtual bool TryToPushTileToStackPile(const TilePtr& tile) = 0;
    virtual void PushTileToStackPileForAutoThrow(const TilePtr& tile) = 0;
    virtual bool TryToInsertAt(Index2D index, const TilePtr& tile) = 0;    // true when nothing else had to move
    // Both sort a copy of the rack on another thread; null when nothing has to move.
    virtual engine::Task<std::shared_ptr<RackList>> PairSort() const = 0;
    virtual engine::Task<std::shared_ptr<RackList>> SmartSort() const = 0;
    virtual void GoToDouble() = 0;
    virtual TilePtr GetItemAt(Index2D index) const = 0;
    virtual std::shared_ptr<TileSet> TryToGetSet(const TilePtr& tile) const = 0;
    // Tries to win by putting the tile on the pile. With `wasOnlyDrawn` the press was meant to draw it, and a refusal
    // isn't explained.
    virtual void TryFinishGame(const TilePtr& finishedTile, bool wasOnlyDrawn) = 0;
    virtual void SendTrumpRequest(int tileId) = 0;
    virtual void ApplySort(const RackList& grid) = 0;
};

struct IStackPile {
    virtual ~IStackPile() = default;
    virtual void RunTileMoveEvent(const std::shared_ptr<QueueableEvent>& moveEvent) = 0;
    virtual engine::Ref<IStackPileView> GetStackView() = 0;
    virtual void PushOnlyStack(const TilePtr& tile) = 0;    // the view shows it already
    virtual void ShowStackTilesInPopup(const std::vector<TilePtr>& tiles) = 0;
};

// The stack that the player draws from.
struct IPlayerStackPile {
    virtual ~IPlayerStackPile() = default;
    virtual TilePtr GetTopTile() = 0;
    virtual bool TryToPush(const TilePtr& tile) = 0;    // to the player's rack
    virtual bool TryToPull() = 0;
};

struct IPoolListener {
    virtual ~IPoolListener() = default;
    virtual void AddToPool(TileView& tileView) = 0;
    virtual TileView& GetTileView() = 0;
};

// The pile, as the player draws from it.
struct IPlayerPool {
    virtual ~IPlayerPool() = default;
    virtual bool TryToPushTileToPlayerRack(const TilePtr& tile) = 0;
    virtual void TriggerAlertIfAny() = 0;
};

}    // namespace Tessaro
