#include "core_runtime/net/OrvikDependencyCoreNet.h"

#include "core_runtime/net/NetStatus.h"
#include "core_runtime/net/PlatformWebRequest.h"
#include "core_runtime/net/TcpTransport.h"
#include "core_runtime/net/WebClientNoOp.h"

namespace Vantor::Core::Net {

void OrvikDependencyCoreNet::Init(Orvik::Builder& builder) {
    builder.SetFactory<WebClientBase>([](auto&) { return std::make_shared<WebClientNoOp>(); });
    builder.SetFactory<NetSettings>([](auto&) { return NetSettings::Builder().Build(); });
    builder.SetFactory<NetStatusBase>([](Orvik::Initializer& kit) {
        return std::make_shared<NetStatus>(kit.Get<WebClientBase>(), kit.Get<Util::ThreadDispatcherBase>(),
                                           kit.Get<NetSettings>());
    });
    builder.SetFactory<TransportFactoryBase>([](auto&) { return std::make_shared<TcpTransportFactory>(); });
}

void OrvikDependencyCoreNetPlatform::Init(Orvik::Builder& builder) {
    builder.SetFactory<WebClientBase>(
        [](Orvik::Initializer& kit) { return std::make_shared<PlatformWebClient>(kit.Get<NetSettings>()); });
}

}    // namespace Vantor::Core::Net
