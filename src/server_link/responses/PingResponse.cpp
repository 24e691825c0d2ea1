#include "server_link/responses/PingResponse.h"

#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"

namespace Tessaro {

void RegisterPingAnswer(ResponseCommandTables& table) {
    table.Common[ServerCommands::Ping] = MakeResponseCommand<PingResponseCommand>;
}

}    // namespace Tessaro
