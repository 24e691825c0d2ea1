#pragma once
#include "engine/ui/text.h"
#include "shell/ui/ScreenHandler.h"
#include "shell/ui/SpriteButton.h"
#include "table/rules/Index2D.h"
#include "table/rules/RackList.h"
#include "table/views/RackView.h"
#include "table/views/TileMoveEvent.h"
#include "table/views/TileView.h"

namespace Tessaro {

// The player's own hand. It asks the rack's rules what a gesture may do, then moves the tiles to where the rack's grid
// has them. The view itself never decides where a tile is.
class BasicPlayerRackView : public ScreenListener<RackView, ISafeAreaListener>,
                            public IPlayerRackView,
                            public engine::PointerClickHandler {
public:
    static constexpr int ColumnCount = RackList::Columns, RowCount = RackList::Rows;
    static constexpr int MovingTileRenderOrder = 100;

    void SetRack(const std::shared_ptr<IRack>& rack) override;
    void OnTilesAdded(const std::vector<TilePtr>& tiles, bool isAnyDouble, bool isGameEnd) override;
    void OnEndGameTilesAdded(const std::vector<std::shared_ptr<TileSet>>& tileSets) override;
    void Push(TileView& tileView) override;
    void PushWithDrag(TileView& tileView, engine::Vec3 pressPosition) override;
    void UpdateLastPulledFromPoolTile(const TilePtr& tile) override;
    void OnTilePushedToStackPile(const TilePtr& tile, bool isAutoMove) override;
    TileView* GetTileView(const TilePtr& tile) override;    // the view leaves the rack
    void Reset() override;

    engine::Vec3 SlotPosition(Index2D cell) const;    // of a tile that lies there
    TileView* LastPulledTileView() const { return _lastPulledTileView.Get(); }
    bool CanDraw() const;
    bool IsThrowing() const;    // a tile that the player may discard is under his finger
    void OnUpdate(float seconds) override;
    void OnRackPositionUpdated();
    void OnSafeAreaChanged(const engine::Rect& safeArea) override;

    // The player's gestures.
    void OnTileBeginDrag(TileView& view, engine::Vec3 pointer) override;
    void OnTileDrag(TileView& view, engine::Vec3 pointer) override;
    void OnTileEndDrag(TileView& view, engine::Vec3 pointer, TileViewContainer* container, float dragTime,
                       engine::Vec3 pressPosition) override;
    void OnTileLongPress(TileView& view) override;
    void OnPointerEnter(TileView& view) override;
    void OnPointerExit(TileView& view) override;
    void OnDoubleClick(TileView& view) override;
    void OnClick(TileView& view) override;
    void OnPointerClick(const engine::PointerEvent& event) override;    // on the rack itself

    void SetSortButtonsActive(bool isActive) override;
    void SmartSort() override { OnRunSortClicked(); }
    void OnRunSortClicked();
    void OnPairSortClicked();
    void OnDoubleButtonClicked();

    void Describe(engine::Fields& fields) override;

private:
    using TileViewRef = engine::Ref<TileView>;
    using TileViews = std::vector<TileViewRef>;

    // Cells.
    engine::Vec2 SlotSize() const;
    Index2D GetNearestIndex(engine::Vec3 position) const;
    std::optional<Index2D> GetItemIndex(const TileView& view);    // none: everything is rebuilt from the model
    void FitWidth();

    // Tiles go to their cells.
    void Lay(TileView& view, engine::Vec3 place);
    void PlaceTileViews();
    void PlaceTileViewsWithAnimation(const TileViews& views);
    void RunMove(TileView& view, engine::Vec3 place, int renderOrder);
    void Follow(const std::shared_ptr<TileMoveEvent>& move);
    void OnTileAnimationEnded(const TileMoveEvent& move);

    // Who is here.
    static bool IsIn(const TileViews& views, const TileViewRef& view);
    TileViews AtRest() const;
    TileViewRef Find(const Tile& tile) const;
    TileView& Add(const TilePtr& tile, IRack& rack);
    void Receive(TileView& view);
    void Remove(const TileViewRef& view);
    void SetLastPulled(const TileViewRef& view);

    // In the player's hand, and let go.
    void SetTileMoveProperties(TileView& view);
    void Hold(TileView& view, engine::Vec3 pointer, bool isJustDrawn);
    void LetGo();
    bool TryToMoveAsSet(TileView& view);
    void ClearSelected();
    static bool CanShowTrump(const IPlayerRack& rack, const Tile& tile, const TileViewContainer* container);
    bool CanFinishGame(const IPlayerRack& rack, const TileViewContainer* container, float dragTime) const;
    void TryToRelocateTileViews(TileView& view, const TileViews& moving, bool goesBack);
    void RelocateView(TileView& view, bool goesBack);
    void RelocateViewAt(TileView& view, Index2D cell);
    void TryToPushTileViewToStack(TileView& view);

    engine::Task<> OnSortEvent(OkeySorter::SortType sortType);
    void SetSortButtonsInteractable(bool isInteractable);

    engine::Ref<SpriteButton> smartSortButton, pairSortButton, doubleButton;
    engine::Ref<engine::Text> roomNameText;
    float rackWidth = 0, rackHeight = 0;    // at scale 1
    float marginBetweenRows = 0;
    engine::Vec3 offset;

    std::weak_ptr<IPlayerRack> _playerRack;
    engine::Rect _safeArea;
    TileViews _tileViews;                                          // in the order they came
    TileViews _movingTileViews;                                    // in the player's hand: one, or a set
    std::vector<std::pair<TileViewRef, Index2D>> _winnersCells;    // at the end of a game, which the grid doesn't know
    TileViewRef _lastPulledTileView, _selectedView;
    std::vector<std::shared_ptr<TileMoveEvent>> _tileMoveEvents;
    engine::Vec3 _draggingTileDelta;    // from the pointer to the pressed tile
    bool _isDragging = false;
    bool _isJustDrawn = false, _isFromPile = false;    // the held tile, which has not lain on the rack yet
    int _latestSort = 0;
    engine::DelayedCall _buttonsBack;
};

}    // namespace Tessaro
