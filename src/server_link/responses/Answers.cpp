#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/responses/PingResponse.h"

namespace Tessaro {

const ResponseCommandTables& AllAnswers() {
    static const ResponseCommandTables answers = [] {
        ResponseCommandTables table;
        RegisterPingAnswer(table);
        return table;
    }();
    return answers;
}

}  // namespace Tessaro
