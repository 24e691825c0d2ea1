#pragma once
#include <memory>
#include <string>

#include "lobby/models/FeedbackModel.h"
#include "web_api/events/BackendEvent.h"
#include "web_api/events/feedback/AwsUploadEvent.h"
#include "web_api/responses/FeatureResponses.h"

namespace Tessaro {

class IPrefs;
class KovelaDeviceInfo;

// Sends what the player wrote, then uploads the log and the screenshot where the answer says. Each run has one outcome.
// After a failure the model keeps its contents for another try.
class FeedbackEvent : public BackendEvent<FeedbackResponse> {
public:
    FeedbackEvent(IServiceLocator& locator, bool isAuthenticated, bool skipLoading);
    void Execute() override;

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const FeedbackResponse& answer) override;
    void OnNullAnswer() override { OnAnswer({}); }
    void OnWebRequestFailure(const WebError& error) override;

    std::string ComposeLog() const;
    void Upload(UploadFile file);
    void OnUploadEnded(bool isAccepted);
    void Succeed();
    void Fail(const Error& error);

    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<FeedbackModel> _model;
    const std::shared_ptr<KovelaDeviceInfo> _deviceInfo;
    const std::shared_ptr<IPrefs> _prefs;
    const std::string _userId;
    const bool _skipLoading;
    FeedbackModel _sent;    // the form may close, and clear its model, before the answer is there
    int _run = 0;           // changes at each start and failure, so that late uploads don't count
    int _runningUploads = 0;
    LoadingHold _runHold;
};

}    // namespace Tessaro
