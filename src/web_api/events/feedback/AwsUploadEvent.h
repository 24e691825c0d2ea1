#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/base/bytes.h"
#include "shell/events/QueueableEvent.h"

namespace Tessaro {

class AwsUploadRequest;
class IWebService;

enum class UploadFileType { Image = 0, Log = 1 };

struct UploadFile {
    std::string Url;
    UploadFileType Type;
    engine::Bytes Bytes;
};

// Uploads one file, in up to three attempts. It reports only through its callback, and lives until then.
class AwsUploadEvent : public QueueableEvent {
public:
    AwsUploadEvent(std::shared_ptr<IWebService> webService, UploadFile file,
                   std::function<void(bool isAccepted)> onCompleted);
    void Execute() override;

private:
    static constexpr int MaxAttempts = 3;

    const std::shared_ptr<IWebService> _webService;
    const std::shared_ptr<AwsUploadRequest> _request;
    const std::function<void(bool)> _onCompleted;
    int _attempts = 0;
};

}    // namespace Tessaro
