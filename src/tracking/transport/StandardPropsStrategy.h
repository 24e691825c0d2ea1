#pragma once
#include "core_runtime/platform/DeviceInfo.h"
#include "sdk_services/common/ServiceClientBase.h"
#include "tracking/model/TrackCall.h"

namespace Vantor::Orvik::Services::Track {

// Writes who is calling, user and device, into the open object of a request.
class StandardPropsStrategyBase {
public:
    virtual ~StandardPropsStrategyBase() = default;

    // False, and nothing written, without a session that names the user. Pass false for a member that the call has
    // written itself.
    virtual bool Write(JsonFragment& request, bool writeOverrideSnid = true, bool writeKesh = true) const = 0;
};

// Base of the three strategies below, which differ in the social network that they name, and in the id of the user.
class SessionPropsStrategy : public StandardPropsStrategyBase {
public:
    explicit SessionPropsStrategy(
        std::shared_ptr<Common::ServiceClientBase> serviceClient,
        std::shared_ptr<Core::Platform::DeviceInfoBase> deviceInfo = Core::Platform::DeviceInfo::Instance())
        : _serviceClient(std::move(serviceClient)), _deviceInfo(std::move(deviceInfo)) {}

    bool Write(JsonFragment& request, bool writeOverrideSnid, bool writeKesh) const override;

private:
    // The network in which the user is named by player id. Null: by user id, in the session's own network.
    virtual std::optional<Core::Util::Snid> PlayerNetwork() const = 0;

    const std::shared_ptr<Common::ServiceClientBase> _serviceClient;
    const std::shared_ptr<Core::Platform::DeviceInfoBase> _deviceInfo;
};

class Draft4StandardPropsStrategy : public SessionPropsStrategy {
    using SessionPropsStrategy::SessionPropsStrategy;
    std::optional<Core::Util::Snid> PlayerNetwork() const override { return {}; }
};

class Draft5StandardPropsStrategy : public SessionPropsStrategy {
    using SessionPropsStrategy::SessionPropsStrategy;
    std::optional<Core::Util::Snid> PlayerNetwork() const override { return Core::Util::Snid::Vantor; }
};

class KabStandardPropsStrategy : public SessionPropsStrategy {
    using SessionPropsStrategy::SessionPropsStrategy;
    std::optional<Core::Util::Snid> PlayerNetwork() const override { return Core::Util::Snid::KabGameAccount; }
};

}    // namespace Vantor::Orvik::Services::Track
