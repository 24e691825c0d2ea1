#include "core_runtime/net/WebClientNoOp.h"

#include "engine/base/clock.h"
#include "engine/base/text.h"

namespace Vantor::Core::Net {

engine::TimeSpan WebRequestManual::AgeTimeSpan() const {
    return _sentAt ? engine::clock.RealSpan() - *_sentAt : engine::TimeSpan::Zero();
}

engine::Task<WebResult> WebRequestManual::Send() {
    if (HasSent())
        return engine::Task<WebResult>::From(WebResult(shared_from_this(), /*response=*/nullptr, /*isRetryable=*/true,
                                                       WebError::UnknownError, "The request was sent before"));
    const auto task = _sending.emplace().Task();
    _sentAt = engine::clock.RealSpan();
    RaiseStarted();
    if (_outcome) Tell();
    return task;
}

void WebRequestManual::End(Outcome outcome) {
    if (_outcome) return;
    _outcome = std::move(outcome);
    if (HasSent()) Tell();
}

void WebRequestManual::Tell() {
    const auto sending = std::exchange(_sending, {});
    if (!sending) return;
    const auto& [kind, message, isRetryable, response] = *_outcome;
    const WebResult result = kind == WebError::None
                                 ? WebResult(shared_from_this(), response)
                                 : WebResult(shared_from_this(), response, isRetryable, kind, message);
    RaiseEnded(result);
    sending->SetResult(result);
}

std::string WebClientNoOp::EncodeForm(const Parameters& parameters) const {
    std::vector<std::string> fields;
    for (const auto& [name, value] : parameters) fields.push_back(name + '=' + value);
    return engine::Join(fields, "&");
}

}    // namespace Vantor::Core::Net
