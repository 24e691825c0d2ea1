/*
 * Lets an address through by its scheme, escapes it and hands it to SDL. Listeners of
 * addressOpened get the address as it came, SDL gets the escaped one, and Share takes the same
 * path with a mailto address.
 */
#include "engine/device/open_address.h"

#include <SDL.h>
#include <fmt/core.h>

#include <cstring>

#include "engine/base/console.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"

namespace engine {

bool OpenAddress(const std::string& address) {
    const std::size_t colon = address.find(':');
    const std::string scheme = colon == address.npos ? "" : ToLower(address.substr(0, colon));
    // The test for an empty scheme matters when storeScheme is empty: without it, an address with
    // no colon would match.
    if (scheme != "https" && scheme != "http" && scheme != "mailto" && (scheme.empty() || scheme != storeScheme)) {
        console.Warning("Only addresses of the web, mail and the store are opened, not \"" + scheme + '"');
        return false;
    }
    std::string safe;    // invalid characters become %XX, so that it stays one word to whoever opens it
    // A percent sign passes unchanged, so what is escaped already isn't escaped twice. A space
    // becomes %20.
    for (const char c : address)
        if (c > ' ' && c < 0x7F && !std::strchr("\"<>\\^`{|}", c)) safe += c;
        else safe += fmt::format("%{:02X}", static_cast<unsigned char>(c));
    addressOpened.RaiseGuarded(address);
    const char* driver = SDL_GetCurrentVideoDriver();
    if (!driver || !std::strcmp(driver, "dummy")) return true;
    if (SDL_OpenURL(safe.c_str()) == 0) return true;
    console.Error(std::string("The system opens no addresses: ") + SDL_GetError());
    return false;
}

void Share(const std::string& text, const std::string& link) {
    OpenAddress("mailto:?body=" + Replace(FormEncode(text + " " + link), "+", "%20"));
}

}    // namespace engine
