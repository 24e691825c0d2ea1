#pragma once
#include "table/objects/RemotePlayerPool.h"

namespace Tessaro {

// The pile with its view, for a player who sits at the table.
class BasicPlayerPool : public RemotePlayerPool {
public:
    using RemotePlayerPool::RemotePlayerPool;
    // The player's own rack. Call AddRack with it first.
    void SetBasicPlayerRackView(const std::shared_ptr<Rack>& rack) { SetPlayerRack(rack); }

protected:
    engine::Task<> LoadView() override;
    TilePtr GetTile(int tileId) override { return std::make_shared<Tile>(tileId, Indicator); }
};

// The pile with its view, for a spectator.
class BasicRemotePool : public RemotePlayerPool {
public:
    using RemotePlayerPool::RemotePlayerPool;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    TilePtr GetTile(int tileId) override { return std::make_shared<Tile>(tileId, Indicator); }

private:
    void OnJoinGame();
};

}    // namespace Tessaro
