#include "shell/events/DeepLinkEvent.h"

#include "engine/base/web_text.h"
#include "shell/utils/Util.h"

namespace Tessaro {
namespace {

// Empty when the text, which comes from outside, is no address.
std::map<std::string, std::string> ParamsOf(const std::string& url) {
    const auto uri = engine::Uri::Parse(url);
    auto params = Util::ParseQueryString(uri ? uri->query : "");
    return params ? *std::move(params) : std::map<std::string, std::string>();
}

}    // namespace

DeepLinkEvent::DeepLinkEvent(const std::string& url) : DeepLinkParams(ParamsOf(url)) {}

}    // namespace Tessaro
