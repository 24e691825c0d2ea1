#include "table/rules/Rack.h"

#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/events/EventExecutor.h"
#include "table/model/ActiveGameModel.h"
#include "table/rules/StackPile.h"

namespace Tessaro {

Rack::Rack(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , RequestService(locator.Get<IRequestService>())    // null at a table without a server
    , ActiveGameModel(locator.Require<Tessaro::ActiveGameModel>())
    , UserModel(locator.Get<Tessaro::UserModel>())
    , _tilePool(locator.Require<ITilePool>())
    , _eventExecutor(std::make_unique<GameEventExecutor>())
    , _onIllegalState(ActiveGameModel->OnIllegalState.Subscribe([this] { PrepareStack(); })) {}

Rack::~Rack() = default;

void Rack::OnViewUnloadStarted() {
    _onIllegalState.Cancel();
    RackView = {};
}

void Rack::SetStackPile(const std::shared_ptr<StackPile>& stackPile) {
    _stackPile = stackPile;
    PrepareStack();
    if (RackView) RackView->SetStackView(stackPile ? stackPile->GetStackView() : nullptr);
}

void Rack::PrepareStack() {
    if (const auto stackPile = _stackPile.lock()) stackPile->PrepareStack(UserId());
}

void Rack::PushToStackPile(const TilePtr& tile, bool isAutoMove) {
    if (const auto stackPile = _stackPile.lock()) stackPile->Push(tile);
    if (RackView) RackView->OnTilePushedToStackPile(tile, isAutoMove);
}

void Rack::RunTileMoveEvent(const std::shared_ptr<QueueableEvent>& moveEvent) { _eventExecutor->Enqueue(moveEvent); }

void Rack::OnIllegalState() { ActiveGameModel->IllegalStateError(); }

}    // namespace Tessaro
