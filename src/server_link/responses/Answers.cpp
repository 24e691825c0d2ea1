#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/responses/AccountResponses.h"
#include "server_link/responses/AroundTableResponses.h"
#include "server_link/responses/LobbyResponses.h"
#include "server_link/responses/MembershipResponses.h"
#include "server_link/responses/PingResponse.h"
#include "server_link/responses/PlayResponses.h"
#include "server_link/responses/SocialResponses.h"
#include "server_link/responses/TournamentResponses.h"

namespace Tessaro {

const ResponseCommandTables& AllAnswers() {
    static const ResponseCommandTables answers = [] {
        ResponseCommandTables table;
        for (const auto& fillIn :
             {RegisterPingAnswer, RegisterAuthenticateAnswer, RegisterAccountAnswers, RegisterLobbyAnswers,
              RegisterSocialAnswers, RegisterTournamentAnswers, RegisterJoinTableAnswers, RegisterMembershipAnswers,
              RegisterPlayAnswers, RegisterAroundTableAnswers})
            fillIn(table);
        return table;
    }();
    return answers;
}

}    // namespace Tessaro
