#pragma once
#include <memory>
#include <string>

#include "social/profile/IUserProfileSectionController.h"
#include "social/profile/ReportProfileSectionView.h"

namespace Tessaro {

class ActiveGameModel;
struct IBasicPopupManager;

// Sends a complaint about the shown player, with the table's chat.
class ReportSectionController : public IUserProfileSectionController,
                                public IReportProfileListener,
                                public std::enable_shared_from_this<ReportSectionController> {
public:
    ReportSectionController(IServiceLocator& locator, engine::Ref<ReportProfileSectionView> view);
    void Show(const UserProfile& profile) override;
    void OnReportSendPressed(int categoryId, const std::string& message) override;

private:
    const engine::Ref<ReportProfileSectionView> _view;
    const std::shared_ptr<IServiceLocator> _serviceLocator;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::string _myUid;
    std::string _reportedUserUid;
    engine::Subscription _onSucceeded, _onFailed, _onCompleted;    // of the latest report
};

}    // namespace Tessaro
