#include "shell/events/DeepLinkEvent.h"

#include "engine/base/web_text.h"
#include "shell/utils/Util.h"

namespace Tessaro {

DeepLinkEvent::DeepLinkEvent(const std::string& url)
    : DeepLinkParams(Util::ParseQueryString(engine::Uri::Parse(url).value_or(engine::Uri()).query).value_or(std::map<std::string, std::string>())) {}

}  // namespace Tessaro
