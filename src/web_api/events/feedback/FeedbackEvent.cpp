#include "web_api/events/feedback/FeedbackEvent.h"

#include <utility>

#include "engine/base/bytes.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "web_api/http/WebLogMask.h"
#include "web_api/requests/FeedbackRequests.h"

namespace Tessaro {

FeedbackEvent::FeedbackEvent(IServiceLocator& locator, bool isAuthenticated, bool skipLoading)
    : BackendEvent(locator)
    , _loadingController(locator.Require<ILoadingController>())
    , _model(locator.Require<FeedbackModel>())
    , _deviceInfo(locator.Require<KovelaDeviceInfo>())
    , _prefs(locator.Require<IPrefs>())
    , _userId(isAuthenticated ? locator.Require<UserModel>()->UserId : "-1")
    , _skipLoading(skipLoading) {}

void FeedbackEvent::Execute() {
    ++_run;
    _runningUploads = 0;
    _sent = *_model;
    if (!_skipLoading) _runHold = _loadingController->Hold();
    Logger::Info("Sending user feedback ...");
    BackendEvent::Execute();
}

std::shared_ptr<WebRequest> FeedbackEvent::GenerateRequest() {
    return std::make_shared<FeedbackRequest>(_userId, _sent);
}

void FeedbackEvent::OnAnswer(const FeedbackResponse& answer) {
    if (!answer.Success()) {
        Logger::Info("Feedback Failure!");
        return Fail(WebError());
    }
    Logger::Info("Feedback Success");
    if (!answer.LogUploadUrl.empty()) Upload({answer.LogUploadUrl, UploadFileType::Log, engine::ToBytes(ComposeLog())});
    if (_sent.ScreenShotBytes && !answer.ScreenshotUploadUrl.empty())
        Upload({answer.ScreenshotUploadUrl, UploadFileType::Image, *_sent.ScreenShotBytes});
    if (_runningUploads == 0) Succeed();
}

void FeedbackEvent::OnWebRequestFailure(const WebError& error) {
    Logger::Error("Feedback Error!\n{0}", error.Reason());
    Fail(error);
}

std::string FeedbackEvent::ComposeLog() const {
    const KovelaDeviceInfo& device = *_deviceInfo;
    // An older version's files may still be there: it logged the id that signs the guest in.
    const std::string deviceId = _prefs->GetString(Constants::PrefKeyCachedDeviceId).value_or("");
    return engine::Format("\n\nDevice Name: {0} - {1} - {2}\n", device.DeviceName(), device.Manufacturer(),
                          device.DeviceModel()) +
           engine::Format("System Version: {0}\n", device.OperatingSystem()) +
           "App Version: " + BuildInfo::VersionAndNumber() + '\n' +
           engine::Format("Screen Width/Height : {0}/{1}\n", device.ScreenWidth(), device.ScreenHeight()) +
           _sent.Message + "\n\n\n" + engine::Replace(Logger::ReadLogs().value_or(""), deviceId, WebLogMask::Mask);
}

void FeedbackEvent::Upload(UploadFile file) {
    ++_runningUploads;
    const auto onEnded = [self = std::static_pointer_cast<FeedbackEvent>(shared_from_this()),
                          run = _run](bool isAccepted) {
        if (self->_run == run) self->OnUploadEnded(isAccepted);
    };
    std::make_shared<AwsUploadEvent>(_webService, std::move(file), onEnded)->Execute();
}

void FeedbackEvent::OnUploadEnded(bool isAccepted) {
    if (!isAccepted) Fail(Error(ErrorType::Default, "upload file failed."));
    else if (--_runningUploads == 0) Succeed();
}

void FeedbackEvent::Succeed() {
    _model->Clear();
    _runHold = nullptr;
    OnEventSucceeded();
}

void FeedbackEvent::Fail(const Error& error) {
    ++_run;
    _runHold = nullptr;
    OnEventFailed(error);
}

}    // namespace Tessaro
