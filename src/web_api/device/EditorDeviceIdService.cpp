/*
 * Reads the machine's unique identifier anew on each fetch, and raises the completion event once
 * the id is set.
 */
#include "web_api/device/EditorDeviceIdService.h"

#include "server_link/models/KovelaDeviceInfo.h"

namespace Tessaro {

EditorDeviceIdService::EditorDeviceIdService(IServiceLocator& locator)
    : _deviceInfo(locator.Require<KovelaDeviceInfo>()) {}

void EditorDeviceIdService::FetchDeviceId() {
    _deviceId = _deviceInfo->DeviceUniqueIdentifier();
    OnFetchCompleted.Raise();
}

}    // namespace Tessaro
