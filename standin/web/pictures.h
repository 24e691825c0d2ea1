#pragma once
#include "standin/web/web_server.h"

namespace standin {

// Serves a portrait at /ID/picture for every positive id, always the same one, to requests with this access token.
void RoutePictures(WebServer& server, std::string accessToken);

}    // namespace standin
