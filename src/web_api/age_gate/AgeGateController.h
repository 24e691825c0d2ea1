/*
 * Declares the controller that stands between the age gate's view and the service that decides
 * about the gate. It is opened as IAgeGateController and takes the view's presses as
 * IAgeGateListener, so the view needs no knowledge of the service. The loading hooks bracket the
 * time in which _ageGateView can be used.
 */
#pragma once
#include "shell/screens/BaseController.h"
#include "web_api/AccountScreens.h"
#include "web_api/age_gate/IAgeGateView.h"

namespace Tessaro {

struct ILegalDataProvider;
struct ILoginService;
struct ITrackService;

class AgeGateController : public BaseController, public IAgeGateController, public IAgeGateListener {
public:
    AgeGateController(IServiceLocator& locator, IContext* context);

    // The index is a position in the list of ranges that the view was given, not an age.
    void OnApprovePressed(int rangeIndex) override;
    void ChangeState(AgeGateState state) override;
    void OnPrivacyButtonPressed() override;
    void OnTermsOfServicePressed() override;
    void OnDeleteButtonClicked() override;
    void OnCustomerServicePressed() override;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

private:
    void TrackStep(const char* counter, const char* kingdom, bool isAllowed) const;
    engine::Task<> OpenDeletePage();

    const std::shared_ptr<IAgeGateService> _ageGateService;
    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<ILegalDataProvider> _legalDataProvider;
    const std::shared_ptr<ILoginService> _loginService;
    const std::shared_ptr<ITrackService> _trackService;
    engine::Ref<IAgeGateView> _ageGateView;
    LoadingHold _pageHold;    // covers the screen until the address of a page is there
};

}    // namespace Tessaro
