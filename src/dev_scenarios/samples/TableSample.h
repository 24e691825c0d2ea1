#pragma once
#include "engine/scene/component.h"
#include "shell/locator/ServiceLocator.h"
#include "table/model/ActiveGameModel.h"
#include "table/rules/PlayerRack.h"
#include "table/rules/PoolPile.h"
#include "table/rules/StackPile.h"

namespace Tessaro {

class TilePool;

// A table without a server: it ties the views to the real rules, so its tiles can be played with. It stands on the node
// that the views and the tiles share. For looking at views by themselves, and for tests.
class TableSample : public engine::Component {
public:
    static constexpr int Indicator = 17;    // a blue 5

    struct Hand : PlayerRack {
        using PlayerRack::PlayerRack;
        void Bind(const engine::Ref<IRackView>& view);
        void LetDiscard() { SetRights(/*canDraw=*/false, /*canPush=*/true); }
        void GoToDouble() override;
        void TryFinishGame(const TilePtr& tile, bool) override { finishedWith = tile; }
        void SendTrumpRequest(int tileId) override { shownIndicator = tileId; }
        std::string UserId() const override { return "1"; }
        std::string GetUserId() const override { return "1"; }
        bool IsFilled() const override { return true; }
        TilePtr finishedWith;
        int shownIndicator = -1;

    protected:
        void OnTilePushedToStackPile(const TilePtr&) override { OnTurnStarted(); }    // nobody else plays
    };
    struct Stack : PlayerStackPile {
        using PlayerStackPile::PlayerStackPile;
        void Bind(const engine::Ref<IStackPileView>& view, TablePosition position);

    protected:
        TilePtr GetTile(int id, int indicator) override { return std::make_shared<Tile>(id, indicator); }
    };
    struct Pile : PlayerPool {
        using PlayerPool::PlayerPool;
        void Bind(const engine::Ref<IPoolPileView>& view);
        void Reveal(const TilePtr& tile) { ReplacePulledFromPoolTile(tile); }    // what the player drew
    };

    void OnCreated() override;
    void Fill();    // all views of the table below its node

    std::shared_ptr<ActiveGameModel> model;
    std::shared_ptr<TilePool> tiles;
    std::shared_ptr<Hand> hand;
    std::shared_ptr<Pile> pile;
    std::map<TablePosition, std::shared_ptr<Stack>> stacks;    // by who discards there

private:
    Meridane::ServiceLocating::DictionaryServiceLocator<int> _services;
    Meridane::ServiceLocating::ContextBoundServiceLocator<int> _locator{0, _services};
};

}    // namespace Tessaro
