#include "engine/render/sprite.h"

#include <map>
#include <mutex>
#include <sstream>
#include <stdexcept>

#include "engine/render/raster.h"
#include "engine/scene/fields.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

const std::string ArtFolder = "assets/art/";

// Slice borders by the name of the art.
std::map<std::string, SpriteBorders, std::less<>> ReadBorders() {
    const std::string path = ArtFolder + "borders.txt";
    std::map<std::string, SpriteBorders, std::less<>> list;
    int number = 0;
    for (const std::string& line : files::ReadLines(path)) {
        number++;
        if (line.empty() || line[0] == '#') continue;
        std::istringstream fields(line);
        std::string name;
        SpriteBorders borders;
        if (!(fields >> name >> borders.left >> borders.top >> borders.right >> borders.bottom))
            throw std::runtime_error(path + ":" + std::to_string(number) + ": a name and four numbers are due");
        list[name] = borders;
    }
    return list;
}

struct LoadedArt {
    std::mutex mutex;
    std::map<std::string, SpritePtr, std::less<>> sprites;

    static LoadedArt& Get() {
        static LoadedArt loaded;
        return loaded;
    }
};

bool IsArtName(std::string_view name) {
    return !name.empty() && name.find("..") == name.npos &&
           name.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-/") == name.npos;
}

}    // namespace

Sprite::Sprite(std::string name, std::shared_ptr<const Texture> texture, Rect part, Vec2 pivot, SpriteBorders borders,
               float pixelsPerUnit)
    : _name(std::move(name))
    , _texture(std::move(texture))
    , _part(part)
    , _pivot(pivot)
    , _borders(borders)
    , _pixelsPerUnit(pixelsPerUnit) {}

SpritePtr Sprite::Whole(std::shared_ptr<const Texture> texture, Vec2 pivot) {
    const Rect part{0, 0, texture->Size().x, texture->Size().y};
    std::string name = texture->Name();
    return std::make_shared<Sprite>(std::move(name), std::move(texture), part, pivot);
}

SpritePtr GetSprite(std::string_view name) {
    LoadedArt& loaded = LoadedArt::Get();
    {
        const std::lock_guard lock(loaded.mutex);
        if (const auto found = loaded.sprites.find(name); found != loaded.sprites.end()) return found->second;
    }
    if (!IsArtName(name)) throw std::runtime_error("\"" + std::string(name) + "\" is no name of a picture");

    static const auto borders = ReadBorders();
    const auto own = borders.find(name);
    std::string path = ArtFolder + std::string(name);
    for (const char* ending : {".svg", ".png", ".jpg"})
        if (files::FileExists(path + ending)) {
            path += ending;
            break;
        }
    const std::shared_ptr<const Texture> texture = Texture::FromFile(path);
    // A tile is 1.360 units wide.
    const float pixelsPerUnit = name.starts_with("tiles/") ? 100 : Sprite::PixelsPerUnit;
    const auto sprite =
        std::make_shared<Sprite>(std::string(name), texture, Rect{0, 0, texture->Size().x, texture->Size().y},
                                 Vec2{0.5f, 0.5f}, own == borders.end() ? SpriteBorders{} : own->second, pixelsPerUnit);
    const std::lock_guard lock(loaded.mutex);    // if two threads loaded it, both get the first
    return loaded.sprites.try_emplace(std::string(name), sprite).first->second;
}

// A hidden view keeps the size that it was last shown in, so that it comes back complete.
void ForgetUnusedArt() {
    LoadedArt& loaded = LoadedArt::Get();
    const std::lock_guard lock(loaded.mutex);
    for (const auto& [name, sprite] : loaded.sprites) {
        const bool isHeld = sprite.use_count() > 1 || sprite->GetTexture().use_count() > 1;
        sprite->GetTexture()->GetPicture().Forget(drawnFrames - ForgottenFrames, isHeld);
    }
}

void FromField(std::string_view text, SpritePtr& sprite) {
    try {
        sprite = GetSprite(text);
    } catch (const std::runtime_error& error) { throw FieldError(error.what()); }
}

void FromField(std::string_view text, std::shared_ptr<const Texture>& texture) {
    SpritePtr sprite;
    FromField(text, sprite);
    texture = sprite->GetTexture();
}

}    // namespace engine
