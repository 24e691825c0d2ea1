/*
 * Registers what talks to the web backend and what the login needs: the web service, the device
 * id, legal data, the login flow and the age gate. Callers ask for the interfaces, so an
 * implementation can be exchanged here alone.
 */
#include "app/Register.h"
#include "app/startup/Steps.h"
#include "web_api/age_gate/AgeGateService.h"
#include "web_api/data_rights/LegalProvidingController.h"
#include "web_api/device/AndroidDeviceIdService.h"
#include "web_api/device/IdfaDummyAuthorizationService.h"
#include "web_api/http/WebService.h"
#include "web_api/login/IAppleLoginService.h"
#include "web_api/login/LoginFlowEvent.h"
#include "web_api/login/LoginService.h"

namespace Tessaro {

void CreateWebService(IServiceLocator& locator) {
    // The settings are built with nothing set on the builder, so its defaults apply.
    Register<WebService, IWebService>(locator, Vantor::Core::Net::NetSettings::Builder().Build());
}

void CreateDeviceIdService(IServiceLocator& locator) {
    const auto service = Register<AndroidDeviceIdService, IDeviceIdFetcherService>(locator, locator);
    // The same object goes in under a second interface, so what it fetches through one can be
    // given out through the other.
    locator.Add<IDeviceIdProviderService>(service);
}

void CreateAppleLoginService(IServiceLocator& locator) {
    Register<DummyAppleLoginService, IAppleLoginService>(locator);
}

void CreateLegalController(IServiceLocator& locator) {
    Register<LegalProvidingController, ILegalDataProvider>(locator, locator);
}

void CreateLoginService(IServiceLocator& locator) {
    // Registered before the login service, so that the factory can already be found through the
    // locator.
    Register<LoginFlowFactory, ILoginFlowFactory>(locator);
    Register<LoginService, ILoginService>(locator, locator);
}

void CreateIDFAServices(IServiceLocator& locator) {
    Register<IdfaDummyAuthorizationService, IIdfaAuthorizationService>(locator);
}

void CreateAgeGateService(IServiceLocator& locator) { Register<AgeGateService, IAgeGateService>(locator, locator); }

}    // namespace Tessaro
