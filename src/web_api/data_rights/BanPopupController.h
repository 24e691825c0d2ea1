#pragma once
#include "shell/screens/BaseController.h"
#include "web_api/AccountScreens.h"
#include "web_api/data_rights/IAccountNoticeViews.h"

namespace Tessaro {

class IRemoteLayer;

// Opens by itself at every ban notice. A ban from more than the chat also ends the connection.
class BanPopupController : public BaseController,
                           public IBanPopupController,
                           public IBanPopupListener,
                           public IBackButtonClickable {
public:
    BanPopupController(IServiceLocator& locator, IContext* context);
    void Dispose() override;

    void OnDataRequestPressed() override;
    void OnClosePressed() override { Context->Close<IBanPopupController>(); }
    void OnAndroidBack() override;    // only a ban from the chat has a close button

protected:
    engine::Task<> LoadView() override;
    void OnViewShown() override;

private:
    void OnBanDataReceived(BanType type, const std::string& message);
    void ApplyBan();

    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    engine::Ref<IBanPopupView> _banView;
    BanType _banType = BanType::Chat;
    std::string _message;
    engine::Subscription _onBanData;
};

}    // namespace Tessaro
