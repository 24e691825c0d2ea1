#include "shell/screens/TransitionController.h"

#include <utility>

namespace Tessaro {
namespace {

void RunOnce(std::function<void()>& callback) {
    if (const auto action = std::exchange(callback, nullptr)) action();
}

}    // namespace

TransitionController::TransitionController(IServiceLocator& locator) {
    engine::ReportIfFails(LoadView(locator.Require<IViewGenerator>()));
}

TransitionController::~TransitionController() {
    if (_view) _view->SetListener(nullptr);
}

engine::Task<> TransitionController::LoadView(std::shared_ptr<IViewGenerator> viewGenerator) {
    _view = co_await viewGenerator->GetViewFromMiddle<ITransitionView>(ViewName::TransitionView);
    _view->SetListener(this);
    if (_state == State::Closing) _view->Hide();
    if (_state == State::Opening) _view->Show();
}

void TransitionController::Open() {
    _state = State::Opening;
    if (_view) _view->Show();
}

void TransitionController::Close() {
    _state = State::Closing;
    if (_view) _view->Hide();
}

void TransitionController::AnimateOpen(std::function<void()> callback) {
    if (callback) _openCallback = std::move(callback);
    _isClosedAfterOpening = false;    // the latest request counts
    if (_state == State::Closing) _isOpenedAfterClosing = true;
    else if (_state == State::Open) RunOnce(_openCallback);
    else Open();
}

void TransitionController::AnimateClose(std::function<void()> callback) {
    if (callback) _closeCallback = std::move(callback);
    // A curtain that is closing may have been asked to open again after that. Then it also closes again.
    if (_state == State::Opening || _isOpenedAfterClosing) _isClosedAfterOpening = true;
    else if (_state == State::Closed) RunOnce(_closeCallback);
    else Close();
}

void TransitionController::OnOpenAnimationEnded() {
    _state = State::Open;
    RunOnce(_openCallback);
    if (std::exchange(_isClosedAfterOpening, false)) Close();
}

void TransitionController::OnCloseAnimationEnded() {
    _state = State::Closed;
    RunOnce(_closeCallback);
    if (std::exchange(_isOpenedAfterClosing, false)) Open();
    if (_state == State::Closed) OnLifted.Raise();
}

}    // namespace Tessaro
