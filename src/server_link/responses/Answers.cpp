#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/responses/MembershipResponses.h"
#include "server_link/responses/PingResponse.h"
#include "server_link/responses/PlayResponses.h"

namespace Tessaro {

const ResponseCommandTables& AllAnswers() {
    static const ResponseCommandTables answers = [] {
        ResponseCommandTables table;
        RegisterPingAnswer(table);
        RegisterPlayAnswers(table);
        RegisterJoinTableAnswers(table);
        RegisterMembershipAnswers(table);
        return table;
    }();
    return answers;
}

}  // namespace Tessaro
