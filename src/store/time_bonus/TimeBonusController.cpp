/*
 * Carries a table's bonus chest between its model, its view and the manager. Initialize must run
 * before the view is loaded, since loading reads the model. Ticks and stage changes update the
 * model and, if there is one, the view. A click goes to the manager, and the end of the view's
 * animation arrives at OnFinishAnimation, which runs the callback and announces the prize.
 */
#include "store/time_bonus/TimeBonusController.h"

#include "analytics/game/ITrackService.h"
#include "server_link/models/UserModel.h"
#include "shell/audio/IAudioController.h"
#include "shell/logging/Logger.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "store/models/TimeBonusModel.h"
#include "store/time_bonus/ITimeBonusManager.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

TimeBonusController::TimeBonusController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _timeBonusManager(locator.Require<ITimeBonusManager>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _audioController(locator.Require<IAudioController>())
    , _trackService(locator.Require<ITrackService>())
    , _userModel(locator.Require<UserModel>())
    , _activeGameModel(locator.Require<ActiveGameModel>()) {}

void TimeBonusController::Initialize(std::shared_ptr<TimeBonusModel> model, engine::Vec3 endPosition,
                                     std::function<void()> onFinish) {
    _model = std::move(model);
    _endPosition = endPosition;
    _onFinish = std::move(onFinish);
    Logger::Info("[TimeBonusController]::[Initialize]:: BonusModel; CanClaim: {0}, CurrentStage: {1}, Remaining: {2}",
                 _model->CanClaim, _model->CurrentStage, _model->RemainingTime);
}

engine::Task<> TimeBonusController::LoadView() {
    return TakeView(ViewGenerator->GetViewFromMiddle<ITimeBonusView>(ViewName::TimeBonus),
                    [this](const engine::Ref<ITimeBonusView>& view) {
                        _timeBonusView = view;
                        // The view gets the position as it is now and can ask the listener for
                        // later ones.
                        view->Initialize(_model, _endPosition, this);
                        OnViewCreated(view);
                    });
}

void TimeBonusController::OnViewLoaded() {
    // OpenChest does nothing without a view, so a chest that could be claimed before loading is
    // opened here.
    if (_model->CanClaim) OpenChest();
}

void TimeBonusController::Tick(int remainingSeconds) {
    // Updated even without a view, so one loaded later starts from the current time.
    _model->RemainingTime = remainingSeconds;
    if (_timeBonusView) _timeBonusView->Tick(remainingSeconds);
}

void TimeBonusController::OpenChest() {
    if (_timeBonusView) _timeBonusView->OpenChest();
}

void TimeBonusController::PassNextStage(int nextStage, std::int64_t prize) {
    // Cleared so that a view loaded after the claim doesn't open the chest again.
    _model->CanClaim = false;
    _audioController->PlaySfx(AudioClipType::BonusCollect);
    if (_timeBonusView) _timeBonusView->PassNextPhase(prize, nextStage);
    // Remembered for the notice in OnFinishAnimation, which isn't passed the amount.
    _prize = prize;
}

void TimeBonusController::OnClick() {
    _trackService->Track({.Counter = "click",
                          .Kingdom = _activeGameModel->Source(),
                          .Phylum = "time_chest",
                          .Genus = _userModel->Genus()});
    // Without a manager the click is tracked and goes no further.
    if (const auto manager = _timeBonusManager.lock()) manager->OnClick();
}

void TimeBonusController::OnFinishAnimation() {
    if (_onFinish) _onFinish();
    _basicPopupManager->CreateBasicPopup(Messages::Notice(Util::Localized("time_bonus_alert", _prize)).Build());
}

}    // namespace Tessaro
