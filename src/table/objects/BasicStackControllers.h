#pragma once
#include "table/objects/RemoteStacks.h"

namespace Tessaro {

// The stack at the left of a player who sits at the table, with its view.
class BasicPlayerStack : public RemotePlayerStack {
public:
    using RemotePlayerStack::RemotePlayerStack;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    TilePtr GetTile(int id, int indicator) override { return std::make_shared<Tile>(id, indicator); }
};

// Every other stack. Each corner of the screen has a class of its own, by which it is found; the place is that of who
// discards there.
class BasicRemoteStackController : public RemoteStackPile {
protected:
    BasicRemoteStackController(IServiceLocator& locator, IContext* context, TablePosition place)
        : RemoteStackPile(locator, context), _place(place) {}

    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    TilePtr GetTile(int id, int indicator) override { return std::make_shared<Tile>(id, indicator); }

private:
    const TablePosition _place;
};

struct BasicBottomRightStackController : BasicRemoteStackController {
    BasicBottomRightStackController(IServiceLocator& locator, IContext* context)
        : BasicRemoteStackController(locator, context, TablePosition::Bottom) {}
};
struct BasicTopRightStackController : BasicRemoteStackController {
    BasicTopRightStackController(IServiceLocator& locator, IContext* context)
        : BasicRemoteStackController(locator, context, TablePosition::Right) {}
};
struct BasicTopLeftStackController : BasicRemoteStackController {
    BasicTopLeftStackController(IServiceLocator& locator, IContext* context)
        : BasicRemoteStackController(locator, context, TablePosition::Top) {}
};
struct BasicBottomLeftStackController : BasicRemoteStackController {    // while the player watches
    BasicBottomLeftStackController(IServiceLocator& locator, IContext* context)
        : BasicRemoteStackController(locator, context, TablePosition::Left) {}
};

}    // namespace Tessaro
