/*
 * Turns a link into the event that handles it, by searching the whole address for known words in a
 * fixed order. The event is only made here; running it is left to the caller. The editor's factory
 * knows gift links alone.
 */
#include "lobby/deep_links/DeepLinkFactory.h"

#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "web_api/events/deep_links/DeepLinkDodovEvent.h"
#include "web_api/events/deep_links/DeepLinkGiftByLinkEvent.h"
#include "web_api/events/deep_links/DeepLinkNotificationKeyEvent.h"
#include "web_api/events/deep_links/DeeplinkInviteByLinkEvent.h"
#include "web_api/http/WebLogMask.h"

namespace Tessaro {
namespace {

// Gives each event type a plain function of the same signature, so the table can hold pointers to
// them.
template <class Event> std::shared_ptr<DeepLinkEvent> MakeLinkEvent(IServiceLocator& locator, const std::string& url) {
    return std::make_shared<Event>(locator, url);
}

// Make must not be null, as Create calls it without a test.
struct LinkRule {
    const char* Word;
    const char* LogName;
    std::shared_ptr<DeepLinkEvent> (*Make)(IServiceLocator&, const std::string&);
};

// The first one that fits decides.
constexpr LinkRule LinkRules[] = {
    {Constants::DeepLink::DeepLinkUrlSchemeDodovKey, "Dodov", MakeLinkEvent<DeepLinkDodovEvent>},
    {Constants::DeepLink::DeepLinkUrlSchemeNotificationKey, "Notification",
     MakeLinkEvent<DeepLinkNotificationKeyEvent>},
    {Constants::DeepLink::DeepLinkUrlSchemePromoKey, "Free Chip", MakeLinkEvent<DeepLinkGiftByLinkEvent>},
    {Constants::Marketing::DeepLinkParamKeyReferrerId, "Invite", MakeLinkEvent<DeeplinkInviteByLinkEvent>}};

}    // namespace

std::shared_ptr<DeepLinkEvent> DeepLinkFactory::Create(const std::string& url) const {
    for (const LinkRule& rule : LinkRules) {
        // The word may stand anywhere in the address, so a link that contains both the first and
        // the last rule's word goes to the first.
        if (url.find(rule.Word) == std::string::npos) continue;
        // The log gets the address through the mask, while the event gets it as received.
        Logger::Info("[DeepLinkFactory]::[{0}]: {1}", rule.LogName, WebLogMask::Address(url));
        return rule.Make(_locator, url);
    }
    Logger::Warn("[DeepLinkFactory]::[Unknown]: {0}", WebLogMask::Address(url));
    return nullptr;
}

std::shared_ptr<DeepLinkEvent> EditorDeepLinkFactory::Create(const std::string& url) const {
    // The search minds case, so "Gift/Chip" would be unknown.
    if (url.find("gift/chip") == std::string::npos) {
        Logger::Warn("Unknown DeepLink {0}", WebLogMask::Address(url));
        return nullptr;
    }
    Logger::Info("Free Chip DeepLink {0}", WebLogMask::Address(url));
    return MakeLinkEvent<DeepLinkGiftByLinkEvent>(_locator, url);
}

}    // namespace Tessaro
