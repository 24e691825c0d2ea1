#include "lobby/invite_links/InvitePopUpController.h"

#include "analytics/game/ITrackService.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/device/device.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "store/models/PromotionModels.h"

namespace Tessaro {
namespace {

namespace InviteKeys = Constants::UserSpecificPrefKey;

// A moment at which the popup may open by itself.
struct InviteMoment {
    PopupSource Source;
    bool PromotionExperiment::* IsAllowed;
    int PromotionExperiment::* ShowCount;
    const char* CountKey;
};

constexpr InviteMoment InviteMoments[] = {
    {PopupSource::MainMenu, &PromotionExperiment::IsMainMenu, &PromotionExperiment::PopupShowCountForMainMenu,
     InviteKeys::InvitePopupMainMenuShowCount},
    {PopupSource::AfterGame, &PromotionExperiment::IsAfterGame, &PromotionExperiment::PopupShowCountForAfterGame,
     InviteKeys::InvitePopupAfterGameShowCount},
    {PopupSource::NotEnoughChip, &PromotionExperiment::IsNotEnough,
     &PromotionExperiment::PopupShowCountForNotEnoughChip, InviteKeys::InvitePopupNotEnoughChipShowCount}};

}    // namespace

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
    if (!AutoDisplayController::IsPreconditionsSatisfied()) return false;
    const InviteVaroModel& model = *_model;
    for (const InviteMoment& moment : InviteMoments)
        if (moment.Source == model.Source) return model.*moment.IsAllowed && model.ShowCountToday(moment.ShowCount) < 1;
    return IsPlayersWish();
}

void InvitePopUpController::OnViewShown() {
    AutoDisplayController::OnViewShown();
    _popupView->SetLink(_inviteService.InviteUrl());
    _popupView->SetImagesByLanguage(_settings->LanguageCode());
    CountShowing();
    const std::string source = engine::EnumName(_model->Source);
    _trackService->Track({.Counter = "view",
                          .Kingdom = _localTrackingService->GetParentPath(),
                          .Phylum = TrackingName(),
                          .Class = source,
                          .Genus = _userModel->Genus()});
    Logger::Info("[InvitePopUpController]::[OnViewShown]; Source:{0}", source);
}

void InvitePopUpController::CountShowing() {
    InviteVaroModel& model = *_model;
    const engine::DateTime now = engine::clock.LocalNow();
    const bool isAnotherDay = now.Date() != model.LastShowTime.Date();
    for (const InviteMoment& moment : InviteMoments) {
        int& count = model.*moment.ShowCount;
        const bool isThisMoment = moment.Source == model.Source;
        if (isAnotherDay) count = 0;
        if (isThisMoment) ++count;
        if (isAnotherDay || isThisMoment) _prefs->SetInt(UserKey(moment.CountKey), count);
    }
    if (IsPlayersWish()) return;
    model.LastShowTime = now;
    _prefs->SetData(UserKey(InviteKeys::InvitePopupLastShownKey), now);
}

std::string InvitePopUpController::UserKey(const char* format) const {
    return engine::Format(format, _userModel->UserId);
}

void InvitePopUpController::OnInviteButtonPressed() {
    _inviteService.Invite();
    TrackClick("invite");    // before the popup closes, as the count names the page below it
    Context->Close<IInvitePopUpController>();
    Logger::Info("[InvitePopUpController]::[OnInviteButtonPressed];");
}

void InvitePopUpController::OnCopyButtonPressed() {
    engine::device.SetClipboard(_inviteService.InviteUrl());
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
