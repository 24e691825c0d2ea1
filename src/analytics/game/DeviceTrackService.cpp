#include "analytics/game/DeviceTrackService.h"

#include "server_link/models/KovelaDeviceInfo.h"
#include "tracking/model/BatchedTrackServiceBase.h"
#include "web_api/kit/IVantorPackageProvider.h"

namespace Tessaro {

DeviceTrackService::DeviceTrackService(IServiceLocator& locator)
    : _batchedService(locator.Require<IVantorPackageProvider>()->BatchedService())
    , _deviceInfo(locator.Require<KovelaDeviceInfo>())
    , _identifiers{{"android_id", _deviceInfo->AndroidId()}, {"google_aid", _deviceInfo->GoogleAdvertisingId()}} {}

void DeviceTrackService::TrackDevice(const std::string& marketingKey, const std::string& marketingId,
                                     const std::string& buildNumber) {
    for (const auto& [name, value] : _identifiers)
        engine::ReportIfFails(
            _batchedService->LogAssociate({.Attribute = marketingKey,
                                           .Value1 = value,
                                           .Taxonomy = {.Kingdom = _deviceInfo->OperatingSystem(),
                                                        .Phylum = engine::EnumName(_deviceInfo->Platform()),
                                                        .Class = _deviceInfo->DeviceModel(),
                                                        .Family = name,
                                                        .Genus = buildNumber},
                                           .Value4 = marketingId}));
}

}    // namespace Tessaro
