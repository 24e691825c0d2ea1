#pragma once
#include "shell/screens/DisposableBaseController.h"
#include "web_api/AccountScreens.h"
#include "web_api/terms/ILegalPopupView.h"

namespace Tessaro {

struct IBasicPopupManager;
class IPrefs;
struct IRequestService;
struct ITransitionManager;
struct IVantorPackageProvider;
class TosPpEvent;
struct TosPpModel;

// The terms popup: for a newcomer, for a player who has to accept a new version, and for the parent company's policy.
// It opens at once, not in the queue of automatic popups.
class LegalController : public DisposableBaseController,
                        public ILegalController,
                        public ILegalListener,
                        public IBackButtonClickable {
public:
    LegalController(IServiceLocator& locator, IContext* context);
    int GetPriority() const;

    void OnAcceptButtonPressed() override;
    void OnCloseButtonPressed() override;
    void OnLinkButtonClicked() override;
    void OnAndroidBack() override;    // only the policy has a close button
    bool ComesUnasked() const override;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

private:
    void OnAccepted();
    void OnAcceptFailed();

    const std::shared_ptr<TosPpEvent> _tosPpEvent;
    const std::shared_ptr<TosPpModel> _tosPpModel;
    const std::shared_ptr<ITransitionManager> _transitionManager;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<IVantorPackageProvider> _kit;
    const std::shared_ptr<IPrefs> _prefs;
    engine::Ref<ILegalPopupView> _legalView;
    bool _isNewUser = false;
};

}    // namespace Tessaro
