#include "app/startup/WebApiServices.h"

#include "app/Register.h"
#include "web_api/device/AndroidDeviceIdService.h"
#include "web_api/device/IdfaDummyAuthorizationService.h"
#include "web_api/http/WebService.h"

namespace Tessaro {

void CreateWebService(IServiceLocator& locator) {
    Register<WebService, IWebService>(locator, Vantor::Core::Net::NetSettings::Builder().Build());
}

void CreateDeviceIdService(IServiceLocator& locator) {
    const auto service = Register<AndroidDeviceIdService, IDeviceIdFetcherService>(locator, locator);
    locator.Add<IDeviceIdProviderService>(service);
}

void CreateIDFAServices(IServiceLocator& locator) {
    Register<IdfaDummyAuthorizationService, IIdfaAuthorizationService>(locator);
}

}    // namespace Tessaro
