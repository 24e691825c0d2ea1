#pragma once
#include <memory>
#include <string>

#include "shell/screens/BaseController.h"
#include "table/objects/TableObjectInterfaces.h"
#include "table/views/TableViewInterfaces.h"

namespace Tessaro {

class ActiveGameModel;
class StackPile;
class UserModel;
struct IEventExecutor;
struct IRequestService;

// The rack at one seat: it draws tiles, and discards them onto its stack.
class Rack : public BaseController, public IRack {
public:
    Rack(IServiceLocator& locator, IContext* context);
    ~Rack() override;

    virtual bool CanDraw() const = 0;
    virtual std::string UserId() const = 0;    // whose seat it is; empty when nobody sits there
    virtual bool IsFilled() const = 0;
    virtual void PushTile(const TilePtr& tile, bool fromLeft) = 0;
    virtual bool TryToPullTile(const TilePtr& tile) = 0;    // back to the stack on the left

    void SetStackPile(const std::shared_ptr<StackPile>& stackPile);    // which is filled from the model
    void PushToStackPile(const TilePtr& tile, bool isAutoMove);
    engine::Ref<IRackView> GetRackView() const { return RackView; }

    int Indicator = 0;    // of this game
    int Index = 0;        // the seat

    void RunTileMoveEvent(const std::shared_ptr<QueueableEvent>& moveEvent) override;
    TileView& GetTileView() override { return _tilePool->GetTileView(); }
    void AddToPool(TileView& tileView) override { _tilePool->AddToPool(tileView); }
    void OnIllegalState() override;

protected:
    void OnViewUnloadStarted() override;

    engine::Ref<IRackView> RackView;    // while it is loaded
    const std::shared_ptr<IRequestService> RequestService;
    const std::shared_ptr<Tessaro::ActiveGameModel> ActiveGameModel;
    const std::shared_ptr<Tessaro::UserModel> UserModel;

private:
    void PrepareStack();

    const std::shared_ptr<ITilePool> _tilePool;
    const std::unique_ptr<IEventExecutor> _eventExecutor;
    std::weak_ptr<StackPile> _stackPile;
    engine::Subscription _onIllegalState;
};

}    // namespace Tessaro
