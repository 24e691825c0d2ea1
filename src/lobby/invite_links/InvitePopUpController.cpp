#include "lobby/invite_links/InvitePopUpController.h"

#include "analytics/game/ITrackService.h"
#include "engine/device/device.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "store/models/PromotionModels.h"

namespace Tessaro {

InvitePopUpController::InvitePopUpController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context, {ViewName::SharePopUp, Constants::AutoViewPriority::Invite})
    , _inviteService(locator)
    , _model(locator.Require<InviteVaroModel>())
    , _prefs(locator.Require<IPrefs>())
    , _userModel(locator.Require<UserModel>())
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _settings(locator.Require<SettingsModel>()) {}

bool InvitePopUpController::IsPlayersWish() const {
    return _model->Source == PopupSource::Widget || _model->Source == PopupSource::FriendsView;
}

bool InvitePopUpController::IsPreconditionsSatisfied() const {
    return AutoDisplayController::IsPreconditionsSatisfied() && (IsPlayersWish() || _model->MayShow(1));
}

void InvitePopUpController::OnViewShown() {
    AutoDisplayController::OnViewShown();
    _popupView->SetLink(_inviteService.InviteUrl());
    _popupView->SetImagesByLanguage(_settings->LanguageCode());
    _model->CountShowing(*_prefs, InviteVaroModel::Keys, _userModel->UserId);
    const std::string source = engine::EnumName(_model->Source);
    _trackService->Track({.Counter = "view",
                          .Kingdom = _localTrackingService->GetParentPath(),
                          .Phylum = TrackingName(),
                          .Class = source,
                          .Genus = _userModel->Genus()});
    Logger::Info("[InvitePopUpController]::[OnViewShown]; Source:{0}", source);
}

void InvitePopUpController::OnInviteButtonPressed() {
    _inviteService.Invite();
    TrackClick("invite");    // before the popup closes, as the event names the page below it
    Context->Close<IInvitePopUpController>();
    Logger::Info("[InvitePopUpController]::[OnInviteButtonPressed];");
}

void InvitePopUpController::OnCopyButtonPressed() {
    engine::device.SetClipboard(_inviteService.InviteUrl());
    _popupView->ShowCopied();
    TrackClick("copy");
    Logger::Info("[InvitePopUpController]::[OnCopyButtonPressed]; Url: {0}", _inviteService.InviteUrl());
}

void InvitePopUpController::OnCloseButtonPressed() {
    TrackClick("close");
    Context->Close<IInvitePopUpController>();
}

void InvitePopUpController::TrackClick(const char* button) const {
    _trackService->Track({.Counter = "click",
                          .Kingdom = _localTrackingService->GetParentPath(),
                          .Phylum = TrackingName(),
                          .Class = button,
                          .Family = engine::EnumName(_model->Source),
                          .Genus = _userModel->Genus()});
}

}    // namespace Tessaro
