#pragma once
#include <memory>

#include "engine/base/event.h"
#include "shell/contexts/IContext.h"
#include "store/models/PromotionModels.h"
#include "store/promotions/IPromotionPopupManager.h"

namespace Tessaro {

class AdmobModelList;
struct ILocalTrackingService;
struct IOptimizationService;
class IPrefs;
class UserModel;

// Chooses between the watch-ad popup and the invitation, as two experiments allow. The popups keep their own counts.
class PromotionPopupManager : public IPromotionPopupManager {
public:
    PromotionPopupManager(IServiceLocator& locator, IContext* context);

    void OnNotEnoughChip() override;
    void OnMainMenuOpened() override;
    void OnAfterGame() override;
    void Dispose() override;

private:
    void CreateModels();
    void CreateModel(PromotionVaroModel& model, const char* experiment, const PromotionKeys& keys) const;
    void DecideToShowPopup(bool isWatchAdAvailable, bool isInviteAvailable, PopupSource source);
    bool ShowPopup(PopupType type, PopupSource source);
    template <class Controller> bool Open(PromotionVaroModel& model, PopupSource source) const;

    const ContextLink _context;
    const std::shared_ptr<WatchAdVaroModel> _watchAd;
    const std::shared_ptr<InviteVaroModel> _invite;
    const std::shared_ptr<ShownPopupList> _shownPopups;
    const std::shared_ptr<AdmobModelList> _grants;
    const std::shared_ptr<IOptimizationService> _optimizationService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<UserModel> _userModel;
    engine::Subscription _onAssignmentsReady, _onListUpdated;
};

}    // namespace Tessaro
