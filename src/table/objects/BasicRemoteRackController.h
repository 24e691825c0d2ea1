#pragma once
#include "table/objects/RemoteRack.h"

namespace Tessaro {

// The rack of somebody else, with its view. Each place on the screen has a class of its own, by which it is found.
class BasicRemoteRackController : public RemoteRack {
protected:
    BasicRemoteRackController(IServiceLocator& locator, IContext* context, TablePosition place)
        : RemoteRack(locator, context), _place(place) {}

    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    TilePtr GetTile(int tileId) override { return std::make_shared<Tile>(tileId, Indicator); }

private:
    const TablePosition _place;
};

struct BasicBottomRackController : BasicRemoteRackController {    // while the player watches
    BasicBottomRackController(IServiceLocator& locator, IContext* context)
        : BasicRemoteRackController(locator, context, TablePosition::Bottom) {}
};
struct BasicRightRackController : BasicRemoteRackController {
    BasicRightRackController(IServiceLocator& locator, IContext* context)
        : BasicRemoteRackController(locator, context, TablePosition::Right) {}
};
struct BasicTopRackController : BasicRemoteRackController {
    BasicTopRackController(IServiceLocator& locator, IContext* context)
        : BasicRemoteRackController(locator, context, TablePosition::Top) {}
};
struct BasicLeftRackController : BasicRemoteRackController {
    BasicLeftRackController(IServiceLocator& locator, IContext* context)
        : BasicRemoteRackController(locator, context, TablePosition::Left) {}
};

}    // namespace Tessaro
