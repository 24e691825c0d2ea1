#include "table/rules/StackPile.h"

#include <stdexcept>

#include "server_link/requests/IRequestService.h"
#include "shell/events/EventExecutor.h"
#include "table/model/ActiveGameModel.h"
#include "table/rules/Rack.h"

namespace Tessaro {

StackPile::StackPile(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , RequestService(locator.Get<IRequestService>())    // null at a table without a server
    , ActiveGameModel(locator.Require<Tessaro::ActiveGameModel>())
    , _tilePool(locator.Require<ITilePool>())
    , _eventExecutor(std::make_unique<GameEventExecutor>())
    , _onGoingDouble(ActiveGameModel->OnGoingDouble.Subscribe([this](auto&&...) { UpdateDoubleIndicator(); })) {}

StackPile::~StackPile() = default;

void StackPile::OnViewLoaded() {
    if (StackPileView) StackPileView->SetTilePool(_tilePool);
}

void StackPile::OnViewUnloadStarted() {
    _onGoingDouble.Cancel();
    Reset();    // its tiles go back to the pool
    StackPileView = {};
}

void StackPile::SetListener() {
    if (StackPileView) StackPileView->SetStackPile({shared_from_this(), this});
}

void StackPile::PrepareStack(const std::string& userId) {
    Reset();
    const auto player = ActiveGameModel->GetPlayerFromUserId(userId);
    const bool isRunning = ActiveGameModel->IsReconnectAndGameActive() ||
                           ActiveGameModel->GameState() == Tessaro::ActiveGameModel::State::Playing;
    if (!player || player->Position < 0 || !isRunning) return;
    std::vector<TilePtr> stack;
    for (const int id : ActiveGameModel->StackTileIds.at(static_cast<std::size_t>(player->Position)))
        stack.push_back(GetTile(id, ActiveGameModel->Trump));
    Fill(std::move(stack));
    UpdateDoubleIndicator();
}

void StackPile::UpdateDoubleIndicator() {
    if (StackPileView) StackPileView->SetDoubleIndicatorActive(ActiveGameModel->AmIGoingDouble);
}

void StackPile::SetRack(const std::shared_ptr<Rack>& rack) {
    _rack = rack;
    if (StackPileView) StackPileView->SetRack(rack ? rack->GetRackView() : nullptr);
    if (rack) {
        engine::ReportIfFails(Show(nullptr));
    } else if (!ActiveGameModel->AmIGoingDouble) {
        Hide();
        Reset();
    }
    ActiveGameModel->PrepareRackWhenReconnect();
}

std::string StackPile::GetRackId() const {
    const auto rack = DrawingRack();
    return rack ? rack->UserId() : "";
}

void StackPile::Fill(std::vector<TilePtr> stack) {
    _stack = std::move(stack);
    if (StackPileView) StackPileView->OnFilled(_stack);
}

TilePtr StackPile::Peek() const {
    if (_stack.empty()) throw std::logic_error("Stack empty.");
    return _stack.back();
}

TilePtr StackPile::Pop() {
    TilePtr tile = Peek();
    _stack.pop_back();
    return tile;
}

bool StackPile::CanPush() const {
    const auto rack = DrawingRack();
    return !_pushedTile && (!rack || rack->CanDraw());
}

bool StackPile::TryToPushToRack(const TilePtr& tile) {
    if (!CanPush() || _stack.empty() || tile != _stack.back()) return false;
    _stack.pop_back();
    if (const auto rack = DrawingRack()) rack->PushTile(tile, /*fromLeft=*/true);
    if (StackPileView) StackPileView->OnTilePushedToRack(tile);
    _pushedTile = tile;
    return true;
}

void StackPile::Push(const TilePtr& tile) {
    PushOnlyStack(tile);
    if (StackPileView) StackPileView->OnTilePushedFromRack(tile);
}

void StackPile::Reset() {
    if (StackPileView) StackPileView->Reset();
    _pushedTile = nullptr;
    _stack.clear();
}

void StackPile::RunTileMoveEvent(const std::shared_ptr<QueueableEvent>& moveEvent) {
    _eventExecutor->Enqueue(moveEvent);
}

void StackPile::ShowStackTilesInPopup(const std::vector<TilePtr>& tiles) {
    ActiveGameModel->ShowGoingDoublePopup(tiles);
}

}    // namespace Tessaro
