#pragma once
#include "server_link/responses/AbstractResponseCommand.h"

namespace Tessaro {

struct ResponseCommandTables;

struct PingResponse : IResponse {};

// Changes no model: RemoteLayer listens for the PingResponse.
class PingResponseCommand : public AbstractResponseCommand<PingResponse> {
    void ExecuteCommand(const PingResponse&) override {}
};

void RegisterPingAnswer(ResponseCommandTables& table);

}    // namespace Tessaro
