/*
 * Builds the link to the game server in steps that pass their results on through the locator.
 * CreateSocketService has to run before CreateRemoteLayer, which requires the ISocketService
 * registered there. The thread dispatcher, the application event handler and the timing manager
 * come from other steps and must be in the locator by then.
 */
#include "analytics/game/ISumoLogicService.h"
#include "app/Register.h"
#include "app/startup/Steps.h"
#include "core_runtime/dispatch/ThreadDispatcherBase.h"
#include "server_link/messaging/NetworkUILocker.h"
#include "server_link/messaging/RemoteLayer.h"
#include "server_link/messaging/ResponseFactory.h"
#include "server_link/messaging/SocketService.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "server_link/requests/GameRequest.h"
#include "server_link/requests/GameServerRequestService.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/events/ITimingManager.h"

namespace Tessaro {

void CreateDeviceInfo(IServiceLocator& locator) { Register<KovelaDeviceInfo>(locator); }

// Sets a static that CreateCrashReportService reads when it decides whether log lines go to the
// crash reports, so that step sees this value only if it runs later.
void CreateBuildInfo() { BuildInfo::Environment = Web::Environment::Production; }

void CreateSocketService(IServiceLocator& locator) {
    auto& dispatcher = *locator.Require<Vantor::Core::Util::ThreadDispatcherBase>();
    auto transportClient = std::make_unique<TessaroTransportClient>(dispatcher, TransportSettings(), Ping::PingRequest,
                                                                    locator.Get<ISumoLogicService>());
    // The transport client has one owner: it moves into the socket service, and the local pointer
    // is empty afterwards.
    const auto socketService = Register<SocketService, ISocketService>(locator, std::move(transportClient),
                                                                       *locator.Require<IApplicationEventHandler>());
    Register<CommonResponseFactory, IResponseFactory>(locator, locator, socketService);
}

void CreateRemoteLayer(IServiceLocator& locator) {
    const auto socketService = locator.Require<ISocketService>();
    Register<RemoteLayer, IRemoteLayer>(locator, socketService, locator.Require<ITimingManager>(),
                                        std::make_unique<NetworkUILocker>(locator));
    Register<GameServerRequestService, IRequestService>(locator, locator);
    // The two refer to each other. The layer takes the socket service when it is made, so the
    // socket service can get its listener only now that the layer exists.
    socketService->SetRemoteLayerListener(locator.Require<IRemoteLayer>());
}

}    // namespace Tessaro
