#pragma once
#include "table/rules/Rack.h"

namespace Tessaro {

// An opponent's rack, or the one at the bottom while the player watches. Its tiles are hidden; the server moves them.
class RemoteRack : public Rack {
public:
    using Rack::Rack;

    bool CanDraw() const override { return _canDraw; }
    std::string UserId() const override { return _userId; }
    bool IsFilled() const override { return !_userId.empty(); }
    void PushTile(const TilePtr&, bool) override {}
    bool TryToPullTile(const TilePtr&) override { return true; }

    void SetUserId(std::string userId) { _userId = std::move(userId); }
    void RearrangeRack();    // takes over the player who sits at its seat now

protected:
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override;
    virtual TilePtr GetTile(int tileId) = 0;

private:
    void PrepareRack();
    void InitializeUserId();
    void OnThrowTile(int tileId, bool isAutoMove);

    std::string _userId;
    bool _canDraw = false;
};

}    // namespace Tessaro
