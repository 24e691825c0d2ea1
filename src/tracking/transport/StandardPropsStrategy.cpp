/*
 * Writes the user and the device of the current session into a request, after checking that the
 * session can name the user, so a refusal leaves the request untouched.
 */
#include "tracking/transport/StandardPropsStrategy.h"

#include "tracking/calls/TrackServiceConstants.h"
#include "tracking/calls/TrackUtils.h"

namespace Vantor::Orvik::Services::Track {

bool SessionPropsStrategy::Write(JsonFragment& request, bool writeOverrideSnid, bool writeKesh) const {
    namespace Key = TrackServiceConstants;
    using TrackUtils::AsText, TrackUtils::PutIfSet;

    const auto session = _serviceClient->Session();
    const auto playerNetwork = PlayerNetwork();
    // Naming by player id needs a session that has one; otherwise any session will do.
    const bool namesTheUser = session && (!playerNetwork || session->HasPlayerId());
    if (!Core::ErrorHandling::Preconditions::True(namesTheUser, "serviceClient.Session")) return false;

    // A fixed player network takes precedence over the session's own.
    if (writeOverrideSnid) PutIfSet(request, Key::OverrideSnid, playerNetwork.value_or(session->Snid()), AsText);
    if (playerNetwork) PutIfSet(request, Key::PlayerId, session->PlayerId(), AsText);
    else if (writeKesh) PutIfSet(request, Key::Kesh, session->Kesh(), AsText);
    PutIfSet(request, Key::ClientId, _deviceInfo->ClientId(), AsText);
    return true;
}

}    // namespace Vantor::Orvik::Services::Track
