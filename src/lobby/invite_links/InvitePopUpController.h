#pragma once
#include "analytics/game/ILocalTrackingService.h"
#include "lobby/LobbyScreens.h"
#include "lobby/invite_links/IInvitePopUpView.h"
#include "lobby/invite_links/MobileInviteService.h"
#include "shell/screens/AutoDisplayController.h"

namespace Tessaro {

class IPrefs;
class SettingsModel;
class UserModel;
struct InviteVaroModel;
struct ITrackService;

// Offers the link for inviting friends. Set InviteVaroModel::Source before opening it: what the player asked for always
// shows, other sources once a day if the experiment allows them.
class InvitePopUpController : public AutoDisplayController<IInvitePopUpView, IInvitePopUpListener>,
                              public IInvitePopUpController,
                              public ITrackable,
                              public IBackButtonClickable {
public:
    InvitePopUpController(IServiceLocator& locator, IContext* context);

    bool IsPreconditionsSatisfied() const override;
    bool ComesUnasked() const override { return !IsPlayersWish(); }
    std::string TrackingName() const override { return "invite_popup"; }

    void OnInviteButtonPressed() override;
    void OnCopyButtonPressed() override;
    void OnCloseButtonPressed() override;
    void OnAndroidBack() override { OnCloseButtonPressed(); }

protected:
    void OnViewShown() override;

private:
    bool IsPlayersWish() const;
    void TrackClick(const char* button) const;

    MobileInviteService _inviteService;
    const std::shared_ptr<InviteVaroModel> _model;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<SettingsModel> _settings;
};

}    // namespace Tessaro
