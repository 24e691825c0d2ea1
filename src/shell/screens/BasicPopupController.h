#pragma once
#include "shell/screens/BaseController.h"
#include "shell/screens/IBasicPopupView.h"

namespace Tessaro {

// One message popup.
class BasicPopupController : public BaseController, public IBasicPopupListener, public IBackButtonClickable {
public:
    BasicPopupController(IServiceLocator& locator, IContext* context, std::shared_ptr<Tessaro::BasicPopupModel> model)
        : BaseController(locator, context), _basicPopupModel(std::move(model)) {}

    engine::Event<BasicPopupController&> OnDisposed;

    const Tessaro::BasicPopupModel& BasicPopupModel() const { return *_basicPopupModel; }
    bool ComesUnasked() const override { return _basicPopupModel->ComesUnasked; }
    void Hide() override;
    void OnLeftButtonPressed() override { Press(_basicPopupModel->LeftButton); }
    void OnRightButtonPressed() override { Press(_basicPopupModel->RightButton); }
    void OnAndroidBack() override;

protected:
    engine::Task<> LoadView() override;
    void OnViewUnloadStarted() override { OnDisposed.Raise(*this); }
    void OnViewShown() override;

private:
    void Press(std::optional<BasicPopupButton> button);

    engine::Ref<IBasicPopupView> _basicPopupView;
    const std::shared_ptr<Tessaro::BasicPopupModel> _basicPopupModel;
};

}    // namespace Tessaro
