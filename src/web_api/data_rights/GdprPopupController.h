/*
 * Declares a controller that is its own view's listener: it hands itself over when the view is
 * loaded, so the close button ends in the same Close call as the Android back button. ShowPin
 * takes the loading hold, and either its end or the start of unloading lets it go, whichever comes
 * first.
 */
#pragma once
#include "shell/screens/DisposableBaseController.h"
#include "web_api/AccountScreens.h"
#include "web_api/data_rights/IAccountNoticeViews.h"

namespace Tessaro {

struct ILegalDataProvider;
struct IVantorPackageProvider;
struct VantorModel;

// The data-request popup.
class GdprPopupController : public DisposableBaseController,
                            public IGdprPopupController,
                            public IGdprPopupListener,
                            public IBackButtonClickable {
public:
    GdprPopupController(IServiceLocator& locator, IContext* context);
    void OnCloseButtonClicked() override { Context->Close<IGdprPopupController>(); }
    void OnAndroidBack() override { OnCloseButtonClicked(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    // Closing before the PIN has arrived must not leave the cover on the screen.
    void OnViewUnloadStarted() override { _pinHold = nullptr; }

private:
    engine::Task<> ShowPin();

    const std::shared_ptr<VantorModel> _vantorModel;
    const std::shared_ptr<ILegalDataProvider> _legalDataProvider;
    const std::shared_ptr<IVantorPackageProvider> _kit;
    const std::shared_ptr<ILoadingController> _loadingController;
    engine::Ref<IGdprPopupView> _gdprView;
    LoadingHold _pinHold;    // covers the screen until the PIN is there
};

}    // namespace Tessaro
