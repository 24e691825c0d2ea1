/*
 * Turns names into shared sprites and keeps them in one map for the whole program. GetSprite looks
 * there first; on a miss it checks the name, finds the picture file and builds the sprite without
 * holding the mutex, so a slow load doesn't stop threads that only look one up. The FromField
 * functions take the same path. ForgetUnusedArt goes through the map and lets pictures drop what
 * they hold, while the sprites stay in it.
 */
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

// std::less<> lets a std::string_view be looked up without making a string of it.
template <class Value> using ByName = std::map<std::string, Value, std::less<>>;

std::istream& operator>>(std::istream& text, SpriteBorders& borders) {
    return text >> borders.left >> borders.top >> borders.right >> borders.bottom;
}

// A list that stands with the art: a name and its numbers on each line.
template <class Value> ByName<Value> ReadList(const std::string& file) {
    const std::string path = ArtFolder + file;
    ByName<Value> list;
    int number = 0;
    for (const std::string& line : files::ReadLines(path)) {
        number++;
        if (line.empty() || line[0] == '#') continue;
        std::istringstream fields(line);
        std::string name;
        Value value;
        if (!(fields >> name >> value))
            throw std::runtime_error(path + ":" + std::to_string(number) + ": a name and its numbers are due");
        // A name that is listed twice keeps its last numbers.
        list[name] = value;
    }
    return list;
}

template <class Value> Value Find(const ByName<Value>& list, std::string_view name, Value otherwise) {
    const auto found = list.find(name);
    return found == list.end() ? otherwise : found->second;
}

struct LoadedArt {
    std::mutex mutex;
    ByName<SpritePtr> sprites;

    static LoadedArt& Get() {
        static LoadedArt loaded;
        return loaded;
    }
};

// A dot is not among the letters, so a name can't bring its own extension: "ui/star" passes,
// "ui/star.png" doesn't.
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

    // Read once, on the first miss. If reading throws, the static stays unset and the next call
    // tries again.
    static const auto borders = ReadList<SpriteBorders>("borders.txt");
    static const auto scales = ReadList<float>("scales.txt");    // by folder
    std::string path = ArtFolder + std::string(name);
    // The first ending wins, so an SVG goes before a PNG of the same name. With no match the path
    // goes on without an extension.
    for (const char* ending : {".svg", ".png", ".jpg"})
        if (files::FileExists(path + ending)) {
            path += ending;
            break;
        }
    const std::shared_ptr<const Texture> texture = Texture::FromFile(path);
    // The scale is looked up by the exact folder: "ui/icons/star" asks for "ui/icons", not for
    // "ui". A name without a slash asks for itself.
    const auto sprite = std::make_shared<Sprite>(
        std::string(name), texture, Rect{0, 0, texture->Size().x, texture->Size().y}, Vec2{0.5f, 0.5f},
        Find(borders, name, {}), Find(scales, name.substr(0, name.rfind('/')), Sprite::PixelsPerUnit));
    const std::lock_guard lock(loaded.mutex);    // if two threads loaded it, both get the first
    return loaded.sprites.try_emplace(std::string(name), sprite).first->second;
}

// A hidden view keeps the size that it was last shown in, so that it comes back complete.
void ForgetUnusedArt() {
    LoadedArt& loaded = LoadedArt::Get();
    const std::lock_guard lock(loaded.mutex);
    for (const auto& [name, sprite] : loaded.sprites) {
        // The map holds one reference to the sprite, and the sprite one to its texture. More than
        // that means somebody else holds either, such as a field that took the texture alone.
        const bool isHeld = sprite.use_count() > 1 || sprite->GetTexture().use_count() > 1;
        sprite->GetTexture()->GetPicture().Forget(drawnFrames - ForgottenFrames, isHeld);
    }
}

void FromField(std::string_view text, SpritePtr& sprite) {
    // When this throws, `sprite` keeps what it had.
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
