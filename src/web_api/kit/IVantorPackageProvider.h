#pragma once
#include <memory>
#include <string>

#include "engine/base/event.h"
#include "sdk_services/common/Identifiers.h"

namespace Vantor::Core::Net {
class NetStatusBase;
class ReachabilityNetStatus;
class WebClientBase;
}    // namespace Vantor::Core::Net
namespace Vantor::Core::Platform {
class DeviceInfoBase;
}
namespace Vantor::Core::Util {
class IHeartBeat;
class PreferencesBase;
class ThreadDispatcherBase;
}    // namespace Vantor::Core::Util
namespace Vantor::Metrics::Analytics {
class AnalyticsServiceBase;
}
namespace Vantor::Orvik::Services::Common {
class ServiceClientBase;
struct ServicesSettings;
}    // namespace Vantor::Orvik::Services::Common
namespace Vantor::Orvik::Services::Compliance {
class CompliancePinCacheBase;
}
namespace Vantor::Orvik::Services::Track {
class BatchedTrackServiceBase;
class TrackServiceBase;
}    // namespace Vantor::Orvik::Services::Track
namespace Vantor::Orvik::Services::Varo {
class VaroServiceBase;
}

namespace Tessaro {

namespace Kit = Vantor::Orvik::Services;

// The kit's services, one of each. Include the header of the one you use.
struct IVantorPackageProvider {
    virtual ~IVantorPackageProvider() = default;

    engine::Event<> VantorAuthenticated;    // the game server has accepted the player

    virtual const std::string& AppId() const = 0;
    virtual std::shared_ptr<Kit::Common::ServiceClientBase> ServicesCommon() const = 0;
    virtual std::shared_ptr<Vantor::Core::Util::ThreadDispatcherBase> ThreadDispatcher() const = 0;
    virtual std::shared_ptr<Vantor::Core::Net::WebClientBase> WebClient() const = 0;
    virtual std::shared_ptr<Vantor::Core::Net::NetStatusBase> NetStatus() const = 0;
    virtual std::shared_ptr<Vantor::Core::Util::PreferencesBase> Preferences() const = 0;
    virtual std::shared_ptr<Vantor::Core::Net::ReachabilityNetStatus> NetPackage() const = 0;
    virtual std::shared_ptr<Vantor::Core::Util::IHeartBeat> HeartBeat() const = 0;
    virtual std::shared_ptr<Kit::Compliance::CompliancePinCacheBase> CompliancePinCache() const = 0;
    virtual std::shared_ptr<Kit::Track::BatchedTrackServiceBase> BatchedService() const = 0;
    virtual std::shared_ptr<Vantor::Metrics::Analytics::AnalyticsServiceBase> AnalyticsService() const = 0;
    virtual Kit::Common::Kesh Kesh() const = 0;    // empty before the login
    virtual std::shared_ptr<Vantor::Core::Platform::DeviceInfoBase> DeviceInfo() const = 0;
    virtual std::shared_ptr<Kit::Track::TrackServiceBase> TrackService() const = 0;
    virtual std::shared_ptr<Kit::Varo::VaroServiceBase> VaroService() const = 0;
    virtual std::shared_ptr<Kit::Common::ServicesSettings> ServicesSettings() const = 0;
};

}    // namespace Tessaro
