#pragma once
#include "table/rules/PoolPile.h"

namespace Tessaro {

class InfoBarModel;

// The pile in the middle, in step with the server: it sends the player's draws, and shows those of the others.
class RemotePlayerPool : public PlayerPool {
public:
    RemotePlayerPool(IServiceLocator& locator, IContext* context);

    bool TryToPushTileToPlayerRack(const TilePtr& tile) override;
    void SetStackPile(const std::shared_ptr<IStackPile>& stackPile);    // the player's own

protected:
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override;
    virtual TilePtr GetTile(int tileId) = 0;
    void ShowPile();    // the indicator, and how many tiles are left

    int Indicator = 0;    // of this game

private:
    void Restore();
    void ShowTopTile();
    void OnPickTile(bool isFromPool, int tileId, bool isAutoMove);
    void OnThrowTile(int tileId, bool isAutoMove);

    const std::shared_ptr<InfoBarModel> _infoBarModel;
    bool _playerDrawTile = false;    // the player drew from here in this turn, and the screen shows it
    int _lastPickedTile = -1;        // what the server drew for the player in this turn
};

}    // namespace Tessaro
