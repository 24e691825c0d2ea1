#include "sdk_services/common/ServiceClientDecorator.h"

#include <stdexcept>

namespace Vantor::Orvik::Services::Common {

ServiceClientDecorator::ServiceClientDecorator(std::shared_ptr<ServiceClientBase> decoratedInstance,
                                               std::shared_ptr<const ServicesSettings> settings)
    : _decorated(std::move(decoratedInstance)), _settings(std::move(settings)) {
    if (!Core::ErrorHandling::Preconditions::NotNull(_decorated, "decoratedInstance"))
        throw std::invalid_argument("decoratedInstance");
    _forwardedEvents.Add(_decorated->SessionIsSet, [this] { SessionIsSet.Raise(); });
    _forwardedEvents.Add(_decorated->Ready, [this] { Ready.Raise(); });
    _forwardedEvents.Add(_decorated->SessionExpired, [this] { SessionExpired.RaiseGuarded(); });
}

void ServiceClientDecorator::Dispose() {
    if (!std::exchange(_disposed, true)) _decorated->Dispose();
}

ServiceCall ServiceClientDecorator::WithOwnSettings(ServiceCall call) const {
    if (!call.Options.Settings) call.Options.Settings = _settings;
    return call;
}

engine::Task<TextResult> ServiceClientDecorator::DoRequest(ServiceCall call) {
    return _decorated->DoRequest(WithOwnSettings(std::move(call)));
}

engine::Task<TextResult> ServiceClientDecorator::DoSimpleRequest(ServiceCall call) {
    return _decorated->DoSimpleRequest(WithOwnSettings(std::move(call)));
}

}    // namespace Vantor::Orvik::Services::Common
