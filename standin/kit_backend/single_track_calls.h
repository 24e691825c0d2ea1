#pragma once

namespace standin {

class KitBackend;

// The tracking paths beside "track/events": single calls, lists of calls, send keys and the analytics flow. What they
// are sent is kept only among the web server's requests.
void RouteSingleTrackCalls(KitBackend& backend);

}    // namespace standin
