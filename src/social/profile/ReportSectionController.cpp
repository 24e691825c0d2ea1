#include "social/profile/ReportSectionController.h"

#include <utility>

#include "server_link/models/UserModel.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"
#include "web_api/events/social/ReportEvent.h"

namespace Tessaro {

ReportSectionController::ReportSectionController(IServiceLocator& locator, engine::Ref<ReportProfileSectionView> view)
    : _view(std::move(view))
    , _serviceLocator(locator.shared_from_this())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _myUid(locator.Require<UserModel>()->UserId) {}

void ReportSectionController::Show(const UserProfile& profile) {
    ReportCategories categories;
    categories.SetType(_activeGameModel->IsGameActive && !_activeGameModel->AmISpectator());
    _view->SetListener(this);
    _view->SetCategories(categories);
    const std::string uid = std::to_string(profile.Uid);
    if (std::exchange(_reportedUserUid, uid) != uid) _view->Clear();    // what was written is about somebody else
}

void ReportSectionController::OnReportSendPressed(int categoryId, const std::string& message) {
    const auto report =
        std::make_shared<ReportEvent>(*_serviceLocator, ReportData{.MyUid = _myUid,
                                                                   .ReportedUid = _reportedUserUid,
                                                                   .CategoryId = categoryId,
                                                                   .Message = message,
                                                                   .ChatLogs = _activeGameModel->Chat().value_or("")});
    _onSucceeded = report->OnSucceeded.Subscribe([this] {
        Messages::ShowOnTop(*_basicPopupManager, Util::Localized("complaint_success"), PopupButtonType::Check);
    });
    _onFailed = report->OnFailed.Subscribe([this](const Error&) {
        Messages::ShowOnTop(*_basicPopupManager, Util::Localized("complaint_failed"), PopupButtonType::Close);
    });
    _onCompleted = report->OnCompleted.Subscribe([this] { _view->Clear(); });
    report->Execute();
}

}    // namespace Tessaro
