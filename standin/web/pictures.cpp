/*
 * Draws avatar files as PNG and serves them under a route of a WebServer. The route checks the
 * token, then the id, and brings the width into range before it draws; nothing is cached. A
 * drawing that can't be read or saved throws, which WebServer answers with status 500.
 */
#include "standin/web/pictures.h"

#include <SDL_image.h>

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <string_view>

namespace standin {
namespace {

// The face that the game shows until the picture has come.
std::string PortraitAsPng(std::int64_t id, int side) {
    constexpr std::string_view portraits = "653124";
    // Ids go round the six portraits: 1 gives avatar_6, 2 gives avatar_5, and 7 is avatar_6 again.
    // The id must be positive.
    const std::string file = std::string("assets/art/ui/avatar_") + portraits[(id - 1) % portraits.size()] + ".svg";
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> drawing(SDL_RWFromFile(file.c_str(), "rb"), SDL_RWclose);
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> picture(
        drawing ? IMG_LoadSizedSVG_RW(drawing.get(), side, side) : nullptr, SDL_FreeSurface);

    std::string png(4096 + 5 * side * side, '\0');    // enough even without compression
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> output(
        SDL_RWFromMem(png.data(), static_cast<int>(png.size())), SDL_RWclose);
    // The 0 leaves the output open, as its position is still needed below for the length, and its
    // owner closes it.
    if (!picture || IMG_SavePNG_RW(picture.get(), output.get(), 0) != 0)
        throw std::runtime_error(file + ": " + SDL_GetError());
    return png.substr(0, SDL_RWtell(output.get()));
}

}    // namespace

void RoutePictures(WebServer& server, std::string accessToken) {
    server.Route("GET", "*/picture", [accessToken = std::move(accessToken)](const WebRequest& request) {
        constexpr std::int64_t usualSide = 128, smallest = 16, largest = 512;
        const std::int64_t id = WholeNumber(request.Segments().front()).value_or(0);
        if (request.Value("access_token") != accessToken) return WebAnswer::Text(400, "The access token is wrong");
        if (id <= 0) return WebAnswer::Text(404, "No such user");
        // Without a width it is 128; 1000 becomes 512 and 4 becomes 16.
        const auto side = static_cast<int>(std::clamp(request.Number("width").value_or(usualSide), smallest, largest));
        return WebAnswer{.body = PortraitAsPng(id, side), .type = "image/png"};
    });
}

}    // namespace standin
